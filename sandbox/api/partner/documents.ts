/** The documents that the organisers share with an exhibitor. The read date is the whole team's. */

import { runFrontQuery } from '../../query.ts';
import type { ApiCall, FeatureRoutes } from '../../routes.ts';
import { localDateText } from '../../store.ts';
import { frontQuery } from '../content.ts';
import { found } from '../contributions.ts';
import { ofExhibitor } from './records.ts';

/**
 * Each record links the exhibitor to a shared document; the document itself is looked up and
 * placed beside the link's own fields.
 */
const documentsOf = (call: ApiCall) =>
  ofExhibitor(call, 'partnerdocument').map((entry) => ({
    ...entry,
    document: call.event.get('document', String(entry.documentId)),
  }));

export const routes: FeatureRoutes = {
  event: {
    'POST partnerdocuments/:exhibitorId/front/query': (call) =>
      runFrontQuery(documentsOf(call), frontQuery(call.body), (entry) => entry),
    'POST partnerdocuments/:exhibitorId/front/:documentId/setread': (call) => {
      // The route names the shared document's id, but the id taken out here is that of the
      // exhibitor's own record, which is the one to update.
      const { id, readDate } = found(
        documentsOf(call).find(({ document }) => document?.id === call.params.documentId),
        'document',
      );
      // An existing date is kept, so the first reading by anyone in the team counts and later ones
      // change nothing.
      call.event.put('partnerdocument', { id, readDate: readDate ?? localDateText() });
    },
  },
};
