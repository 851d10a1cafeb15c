// What the user reads of a member whom an alarm could not reach. The pages differ in their words to the user himself.

export const LOCATION_OFF_FOR_MEMBER = '用户手表位置授权未打开，需打开才能生效（在该用户小程序/APP-我的-设置-手表位置授权处设置）'
export const NO_BUTLER = '当前用户无管家，无法向管家发送信息'
export const NO_CONTACT_FOR_MEMBER = '当前用户未设置紧急联系人，无法向紧急联系人发送信息（建议该用户完善紧急联系人信息）'
