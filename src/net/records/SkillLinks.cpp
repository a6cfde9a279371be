/*
 * Lists the members of both skill records under the names they have in JSON.
 */
#include "net/records/SkillLinks.h"

void SkillLeafInfo::Fields(FieldList& f) { f("skillLeaf_id", skillLeaf_id)("level", level)("graduate", graduate); }
void SkillLinkInfo_::Fields(FieldList& f) { f("data", data)("job", job); }
