export * from '@/platform/random'
