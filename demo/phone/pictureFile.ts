export * from '@/platform/pictureFile'
