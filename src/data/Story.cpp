#include "data/DataManager.h"

Ptr<Data::NpcAudio> DataManager::GetNPCaudioByid(int32 id, const std::string& animName) { NOT_BUILT; }
Ptr<Data::PictureSwitch> DataManager::GetPictureSwitchByID(const std::string& id) { NOT_BUILT; }
Rows<Data::MovieSubtitle> DataManager::GetMovieSubtitleByID(const std::string& id) { NOT_BUILT; }
const Rows<Data::ProducerList>& DataManager::GetAllProducerList() { NOT_BUILT; }
Ptr<Data::MovieCfg> DataManager::GetMovieCfgById(const std::string& id) { NOT_BUILT; }
Ptr<Data::DeadAlive> DataManager::GetDeadAliveData(int32 id) { NOT_BUILT; }
Ptr<Data::XianJiJiuShuSoulcore> DataManager::GetXianJiJiuShuData(int32 id) { NOT_BUILT; }
Ptr<Data::ZhuChengXianJiJiuShu> DataManager::GetZhuChengXianJiJiuShuData(int32 id) { NOT_BUILT; }
Ptr<Data::PlotdialogBinary> DataManager::GetPlotdialogBinary(int32 id, int32 job) { NOT_BUILT; }
Ptr<Data::NpcDeadalive> DataManager::GetNpcDeadalive(int32 levelId, int32 difficulty) { NOT_BUILT; }
Ptr<Data::NpcRelics> DataManager::GetNpcRelics(int32 npcId) { NOT_BUILT; }
bool DataManager::CheckNpcOpen(int32 npcId) { NOT_BUILT; }
std::vector<int32> DataManager::GetNpcIDByOpenarea(int32 areaId) { NOT_BUILT; }
Ptr<Data::NpcFunc> DataManager::GetNPCFunc(int32 id) { NOT_BUILT; }
bool DataManager::IsNpcFuncOpen(int32 id) { NOT_BUILT; }
bool DataManager::IsNpcFuncClose(int32 id) { NOT_BUILT; }
float DataManager::GetAngle(int32 id) { NOT_BUILT; }
Ptr<Data::Talk> DataManager::GetTalkByID(int32 talkId) { NOT_BUILT; }
std::vector<std::string> DataManager::GetAllTalkByBgID(int32 talkId) { NOT_BUILT; }
Rows<Data::Talk> DataManager::GetAllTalkByID(int32 talkId) { NOT_BUILT; }
Ptr<Data::PlotDialog> DataManager::GetPlotDialogById(int32 id) { NOT_BUILT; }
Rows<Data::PlotDialog> DataManager::GetPlotDialogByRing(int32 ring) { NOT_BUILT; }
Ptr<Data::PlotDialogItem> DataManager::GetPlotDialogItemById(int32 id) { NOT_BUILT; }
Rows<Data::DeathTips> DataManager::GetDeathTipsByType(int32 type) { NOT_BUILT; }
Rows<Data::DeathTips> DataManager::GetDeathTipsByType(float bossTime, float bossHp, int32 type) { NOT_BUILT; }
Ptr<Data::NpcSensibility> DataManager::GetNPCSensibilityById(const std::string& id) { NOT_BUILT; }
const Rows<Data::NpcSensibility>& DataManager::GetAllNpcSensibilityList() { NOT_BUILT; }
Rows<Data::NpcRelationship> DataManager::GetNPCRelationshipById(const std::string& id) { NOT_BUILT; }
const Rows<Data::SensibilityEvent>& DataManager::GetNpcEvent() { NOT_BUILT; }
Ptr<Data::SensibilityCds> DataManager::GetSensibilityCdsById(int32 id) { NOT_BUILT; }
Ptr<Data::SensibilityCfg> DataManager::GetSensibilityCfgById(int32 id) { NOT_BUILT; }
Rows<Data::SensibilityCds> DataManager::GetSensibilityCdsByType(int32 type) { NOT_BUILT; }
Ptr<Data::NpcBattle> DataManager::GetNpcBattleByMonsterId(int32 monsterId) { NOT_BUILT; }
