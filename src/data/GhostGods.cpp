#include "data/DataManager.h"

#include "engine/scene/Maths.h"

const Rows<Data::GhostGodBase>& DataManager::GhostGodList() { NOT_BUILT; }
Ptr<Data::GhostGodBase> DataManager::GetGhostGodInfo(int32 ghostId) { NOT_BUILT; }
Ptr<Data::GhostGodGradeAttr> DataManager::GetGhostGodAttr(int32 gradeId, int32 level) { NOT_BUILT; }
Ptr<Data::GhostGodGradeAttr> DataManager::GetGhostGodAttr(int32 ghostId, int32 quality, int32 level) { NOT_BUILT; }
Ptr<Data::GhostQuailty> DataManager::GetGhostQualityInfo(int32 ghostId, int32 quality) { NOT_BUILT; }
Ptr<Data::GhostGodGradeExp> DataManager::GetGhostGodExp(int32 level) { NOT_BUILT; }
Ptr<Data::GhostGodStarUp> DataManager::GetGhostStarUp(int32 quality, int32 star) { NOT_BUILT; }
Ptr<Data::GhostBuff> DataManager::GetGhostBuff(int32 level) { NOT_BUILT; }
Ptr<Data::SkillRageHurtDes> DataManager::GetGhostSkillHurtDes(int32 id, int32 level) { NOT_BUILT; }
int32 DataManager::GetGhostChipItemIdByGhostItemId(int32 ghostId) { NOT_BUILT; }
bool DataManager::IsGhostGodPosUnLock(Proto::Com::GhostGodPos pos, int32& unlockLevel) { NOT_BUILT; }
std::string DataManager::GetGhostGodQualityColorText(Proto::Com::GhostGodQuality quality, const std::string& text) {
  NOT_BUILT;
}
Color DataManager::GetGhostPropertyColor(GhostGodProperty property) { NOT_BUILT; }
std::string DataManager::GetGhostGodQualitySprite(int32 quality) { NOT_BUILT; }
std::string DataManager::GetStarSprite(int32 quality) { NOT_BUILT; }
std::string DataManager::GetGhostPropertySprite(int32 property) { NOT_BUILT; }
std::string DataManager::GetPropertyBall(int32 property) { NOT_BUILT; }
std::string DataManager::GetGhostPropertyRichText(const std::string& field, float baseValue, float buffValue) {
  NOT_BUILT;
}
