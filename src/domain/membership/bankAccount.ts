/**
 * Types a bank account, the paged query for such accounts, and the update that adds a code.
 */
export interface BankAccount {
  userName: string
  idCard: string
  bankCardNumber: string
  bankName: string
  phone: string
}

export interface BankAccountQuery { pageNum: number, pageSize: number, phone: '', userName: '', orgId: '' }
export type BankAccountUpdate = BankAccount & { id: '', code: string }
