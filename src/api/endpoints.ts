import type { LoadingOption, RequestOptions, ResponseEnvelope } from './types'
import { storage } from '@/utils/storage'
import { createRequestClient } from './request'

/** The parameters of a method that no page has typed yet. */
type AnyParams = Record<string, any> | undefined

type WithLoading<Params> = Params extends unknown[] ? Params : Params extends object ? Params & { loading?: LoadingOption } : Params
type Arguments<Params> = undefined extends Params ? [params?: WithLoading<Params>] : [params: WithLoading<Params>]
export type Endpoint<Data, Params> = (...args: Arguments<Params>) => Promise<ResponseEnvelope<Data>>

/** Builds a path with every value encoded: encoded`customer/family/${id}`. */
export function encoded(parts: TemplateStringsArray, ...values: unknown[]) {
  return parts.reduce((path, part, index) => path + encodeURIComponent(String(values[index - 1])) + part)
}

/**
 * The makers of one module's methods, over a request client of its own.
 * `missingParams` is what a POST sends when it is called without a record.
 */
export function createEndpoints({ missingParams }: { missingParams?: object } = {}) {
  const client = createRequestClient()

  function maker(call: (path: string, params: object | undefined, options?: RequestOptions) => Promise<unknown>) {
    return <Data = unknown, Params = AnyParams>(path: string | ((params: NonNullable<Params>) => string), options?: RequestOptions) =>
      ((params = missingParams as Params) =>
        call(typeof path === 'string' ? path : path(params!), params as object, options)) as unknown as Endpoint<Data, Params>
  }

  const form = { 'content-type': 'application/x-www-form-urlencoded' }

  return {
    client,
    get: maker((path, params, options) => client.get(path, { ...options, params })),
    post: maker(client.post),
    postForm: maker((path, params, options) => client.post(path, params, { ...options, header: form })),
    /** A POST whose caller may add request options as a second argument. */
    postWithOptions: <Data = unknown, Params = AnyParams>(path: string) =>
      (params?: WithLoading<Params>, options?: RequestOptions) => client.post<Data>(path, params, options),
    /** Tells the back end first that the user's data is about to change; when that fails, nothing else is sent. */
    afterNotice: <Args extends unknown[], Answer>(endpoint: (...args: Args) => Promise<Answer>) => async (...args: Args) => {
      await client.post('unHealth/addUserInfoData', { userId: storage.get('userId') ?? '', dataType: 6, orgName: '' })
      return endpoint(...args)
    },
  }
}

export type Endpoints = ReturnType<typeof createEndpoints>
