/*
 * Brings the game's tables into memory at the start without freezing the screen. InitData opens
 * the table bundle, then LoadTables runs a fixed list of small steps, one a frame, moving the
 * progress bar after the steps marked for it. Failures are caught per table and per step, so the
 * start goes on to its end, and startError then names the required tables that didn't load.
 * LoadAll is a separate way in that loads the configuration tables in one go and returns a
 * summary.
 */
#include "app/AppGlobal.h"
#include "app/patch/PatchManager.h"
#include "battle/ShakeManager.h"
#include "battle/unit/CalculationFormula.h"
#include "content/GlobalCfg.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_quest.pb.h"
#include "engine/scene/Routine.h"
#include "fx/post/BlurManager.h"

namespace {

// A table that is missing or damaged has said so; the others go on.
template <class... Tables>
void Preload(Tables&... tables) {
  (Guard("a table at the start", [&] { tables.LoadDatas(); }), ...);
}

void ReportProgress() { PatchManager::Instance()->OnIncreaseDetailProgressBar(); }

}  // namespace

// Empty until OpenDataBundle has opened the bundle, and empty again after a reset. Calling an
// empty std::function throws, so test it before use.
std::function<std::optional<std::string>(const std::string& asset)> DataManager::DataAssetBundle;

// One a frame, in this order.
struct DataManager::StartStep {
  // A plain function pointer, so the lambdas in the list can't capture anything; the manager comes
  // in as the argument.
  void (*work)(DataManager& data);
  bool reports = false;  // moves the progress bar

  static const std::vector<StartStep>& All();
};

const std::vector<DataManager::StartStep>& DataManager::StartStep::All() {
  // Built once and then shared by all calls. LoadTables relies on that, as it finds the last step
  // by comparing addresses. Of the 50 steps 15 report; those with an empty body do nothing but
  // move the bar and take up a frame.
  static const std::vector<StartStep> steps = {
      {[](DataManager& data) {
         // Stays on through all the steps; LoadTables turns it off again after the loop.
         AppGlobal::SetBackGroundLoadingPrioriyLow(true);
         data.LoadSystemSetting();
       },
       true},
      {[](DataManager& data) {
         Preload(data._jobChangeDatas);
         data.LoadScreenDepthData();
       },
       true},
      {[](DataManager& data) { Preload(data._rolePropertyDatas, data._roleStatusToughDatas); }},
      {[](DataManager& data) {
        Preload(data._roleSPStateDatas, data._roleBSStateDatas, data._roleWeaponAnimDatas, data._roleHurtAnimLoad,
                data._roleRollStateDatas);
      }},
      {[](DataManager& data) {
        Preload(data._monsterPropertyDatas, data._monsterValueDatas, data._monsterEnduranceDatas);
      }},
      {[](DataManager& data) { Preload(data._monsterFeatures); }, true},
      {[](DataManager& data) {
        // Both tables are loaded before the two calls that build on them, and a failed load
        // doesn't stop those calls.
        Preload(data.skillHurtLoad, data.skillUpgradeLoad);
        data.loadSkillHurtData();
        data.loadSkillUpgradeData();
      }},
      {[](DataManager& data) {
        Preload(data._skillComboDatas, data._skillLinks, data._effectDatas, data._materialDatas);
      }},
      {[](DataManager& data) { Preload(data._roleResourceMatlDatas); }, true},
      {[](DataManager& data) { data.loadSoundData(); }},
      {[](DataManager& data) { Preload(data._uiSoundDatas); }},
      {[](DataManager&) {}, true},
      {[](DataManager& data) { Preload(data._battleDatas); }},
      {[](DataManager& data) { Preload(data._foeDatas); }},
      {[](DataManager& data) { data.loadLanguageDatas(); }},
      {[](DataManager& data) { data.putLanguageInDictionary(); }},
      {[](DataManager& data) { Preload(data._pictureSwitchList); }},
      {[](DataManager& data) { Preload(data._movieSubtitleList); }},
      {[](DataManager& data) { Preload(data._movieCfgList); }},
      {[](DataManager& data) {
         Preload(data._chatCfg);
         // Indexes the tasks by id for direct access; of two rows with one id the later one stays.
         for (auto row : data._taskList()) data.mTaskDic[row->id()] = row;
       },
       true},
      {[](DataManager& data) { Preload(data._equipList); }},
      {[](DataManager& data) { data.putEquipInDictionary(); }},
      {[](DataManager& data) { Preload(data._storyLevelList, data._InstanceChapterList, data._DropGroupList); }},
      {[](DataManager& data) { Preload(data._roleResourceDatas); }},
      {[](DataManager& data) { Preload(data._levelCfgDatas, data._roleUpgradeDatas, data._roleInit); }},
      {[](DataManager& data) { Preload(data._roleQteActions); }},
      {[](DataManager& data) { Preload(data._flyinghurts, data._buffers); }, true},
      {[](DataManager& data) { Preload(data._rolePower, data._guides); }},
      {[](DataManager& data) { Preload(data._systemNoticeList, data._functoinOpen); }},
      {[](DataManager& data) { Preload(data._dicGlobalData, data._npcProperty); }},
      {[](DataManager& data) { Preload(data._npctalk, data._plotDialogList); }},
      {[](DataManager& data) { Preload(data._plotDialogItemList); }, true},
      {[](DataManager& data) { Preload(data._equipResourceList, data._roleTitleList); }},
      {[](DataManager& data) { Preload(data._loadingTipsList, data._skillOpenList); }},
      {[](DataManager&) {}, true},
      {[](DataManager& data) { Preload(data._bufferFunctionList); }, true},
      {[](DataManager& data) {
        ShakeManager::InitShake();
        BlurManager::InitBlur();
        Preload(data._nameList);
      }},
      {[](DataManager& data) { data.roleNameDict(); }, true},
      {[](DataManager&) { filterWord(); }, true},
      {[](DataManager& data) { data.mXmlFSMData(); }, true},
      {[](DataManager&) {}, true},
      {[](DataManager& data) {
         // The constant arrives as text and is parsed once into a static member. The tables of the
         // earlier steps, _dicGlobalData among them, have had their turn by now.
         CalculationFormula::critConstValue = Ex::ParseFloat(data.GetGlobalValue(GlobalType::CRIT_CONST_VALUE, ""));
         data.CalcMesteryRoomCount();
       },
       true},
      {[](DataManager& data) { Preload(data._entryList); }},
      {[](DataManager& data) { Preload(data._entryDropWeightList); }},
      {[](DataManager& data) { Preload(data._attributeEntryList); }},
      {[](DataManager& data) { Preload(data._functionEntryList); }},
      {[](DataManager& data) {
        Preload(data._systemGuideData);
        // Comes after the guide table loaded just above and _functoinOpen, which an earlier step
        // loads.
        data.RefreshFunctionOpen();
      }},
      {[](DataManager& data) { data.RuneTorunewords_id(); }},
      {[](DataManager& data) { data.Runewords_id_rune_group(); }},
      {[](DataManager& data) {
        data.Runewords_id_pos();
        Preload(data._instanceRankList);
      }},
  };
  return steps;
}

// Without the bundle tables come from the persistent folder.
Routine DataManager::OpenDataBundle() {
  const std::string name = GlobalCfg::DATA_ABNAME();
  // A bundle that needs decryption is opened from EncryptOffset, any other from its first byte.
  uint64 start = AssetBundleManager::NeedEncrypt(name) ? AssetBundleManager::EncryptOffset : 0;
  auto bundle = AssetBundle::Open(PatchManager::sDestfolder() + "/" + name, start);
  // Registered whether or not the bundle opened. Clearing the function also drops the handle that
  // the lambda below holds by value.
  AtReset([] { DataAssetBundle = nullptr; });
  if (bundle)
    DataAssetBundle = [bundle](const std::string& asset) { return bundle->LoadText(asset); };
  else
    Console::Error("The tables can't be opened.");
  // Nothing in here waits, so this co_return is what makes the function a coroutine and lets
  // callers AWAIT it.
  co_return;
}

// The bundle must come first, because it sets the reader that tables can load through. Its own
// report and the 15 from the steps move the bar 16 times in all. The closing NextFrame gives the
// last step its frame, which LoadTables leaves out.
Routine DataManager::InitData() {
  AWAIT(OpenDataBundle());
  ReportProgress();
  AWAIT(LoadTables());
  AWAIT(NextFrame());
}

Routine DataManager::LoadTables() {
  for (const StartStep& step : StartStep::All()) {
    // Reporting stands outside the Guard, so the bar moves on even when the step's work fails.
    Guard("a step of the start", [&] { step.work(*this); });
    if (step.reports) ReportProgress();
    if (&step != &StartStep::All().back()) AWAIT(NextFrame());
  }
  AppGlobal::SetBackGroundLoadingPrioriyLow(false);

  // Cleared first, so a second run doesn't add to the message of an earlier one. An empty
  // startError at the end means that all the tables listed here are loaded.
  startError.clear();
  // The check waits until all steps are done, so one message can name every absent table, in this
  // order: the first after the heading, the others after a comma.
  const Table* needed[] = {&_jobChangeDatas,       &_roleInit,          &_rolePropertyDatas, &_roleResourceDatas,
                           &_monsterPropertyDatas, &_monsterValueDatas, &_battleDatas,       &_foeDatas,
                           &_levelCfgDatas,        &_storyLevelList,    &skillHurtLoad,      &skillUpgradeLoad,
                           &_languageList};
  for (const Table* table : needed)
    if (!table->IsLoaded())
      startError += (startError.empty() ? "The game needs these tables: " : ", ") + table->resRelativePath;
  if (!startError.empty()) Console::Error(startError);
}

// Loads without waiting for frames, so the caller is held up until it is done. Tables that aren't
// configuration are left alone. One that fails adds 0 to the table count, and the loop goes on.
std::string DataManager::LoadAll() {
  size_t tables = 0;
  size_t rows = 0;
  for (Table* table : Table::All()) {
    if (!table->IsConfiguration()) continue;
    Guard("a table", [&] { table->LoadDatas(); });
    tables += table->IsLoaded();
    rows += table->Count();
  }
  return std::to_string(tables) + " tables, " + std::to_string(rows) + " rows, " +
         std::to_string(mLanguageText.size()) + " texts";
}
