/*
 * Builds a picture's address from `imgUrl`, a fixed folder and the file name.
 */
import { imgUrl } from '@/utils/envConfig'

export const carePicture = (name: string) => `${imgUrl}/WeChat/images/smartElderly/${name}`
