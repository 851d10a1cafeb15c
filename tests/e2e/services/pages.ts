import type { PageLines } from '~tests/pages'

export default {
  'setting/pages/signClause/signClause': { query: { id: 1, pricetype: 2 } },
  'setting/pages/signProjectDetail/signProjectDetail': {
    query: { id: 1 },
    // No longer on sale.
    moreQueries: [{ id: 8 }],
  },
  'setting/pages/signSeriveSuccess/signSeriveSuccessPage': {
    query: { haveProgramme: true, status: 1, id: 1, userId: 1001 },
    moreQueries: [{ status: 0, id: 3, userId: 1001 }],
  },
  'setting/pages/signSurvey/signSurvey': { query: { serviceId: 1, pricetype: 2 } },
  'shop/pages/signedProjectDetail/signedProjectDetail': { query: { id: 1 } },
} satisfies PageLines
