/**
 * Asks for one page of past tests, optionally one user's.
 */
export interface PastTestsQuery {
  userId?: number
  pageNum: number
  pageSize: number
}
