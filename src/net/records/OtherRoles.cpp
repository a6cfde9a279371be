/*
 * Reads the JSON texts in another role's profile into records. Lists and maps go through Read,
 * which turns a failure into an empty value and an error line; the skill link comes straight from
 * FromJson, so its caller has to check for null.
 */
#include "net/records/OtherRoles.h"

#include "cs/cs_login.pb.h"
#include "lang/Console.h"
#include "net/Json.h"

namespace {
// Empty when the text is empty or unreadable.
template <class T>
T Read(const std::string& text, const std::string& name) {
  // An empty text is no error, so it is not logged.
  if (text.empty()) return {};
  if (auto value = FromJson<T>(text)) return *value;
  Console::Error(name + " can't be read: " + text);
  return {};
}
}  // namespace

Shared<SkillLinkInfo_> GetSkillLinkInfo(const Proto::CS::OtherRoleInfoRes& role) {
  return FromJson<SkillLinkInfo_>(role.skill_link());
}
Map<int32, SkillLeafInfo> GetDicSkillTree(const Proto::CS::OtherRoleInfoRes& role) {
  return Read<Map<int32, SkillLeafInfo>>(role.skill_tree(), "SkillTree");
}
std::vector<Shared<SoulCoreInfo>> GetEquipedSoulCoreList(const Proto::CS::OtherRoleInfoRes& role) {
  return Read<std::vector<Shared<SoulCoreInfo>>>(role.equiped_soulcore(), "EquipedSoulcore");
}
std::vector<Shared<SoulCoreLinkInfo>> GetSoulcoreLinkInfoList(const Proto::CS::OtherRoleInfoRes& role) {
  return Read<std::vector<Shared<SoulCoreLinkInfo>>>(role.soulcore_link(), "EquipedSoulcore");
}
