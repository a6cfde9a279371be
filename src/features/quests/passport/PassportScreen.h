#pragma once
#include <optional>
#include <set>
#include <vector>

#include "Forward.h"
#include "engine/render/Camera.h"
#include "ui/Holds.h"
#include "ui/Screen.h"
#include "ui/widgets/Show3DRoleModel.h"

class Material;
class PassportChestItem;
class PassportInfoManager;
class PassportScreenControl;
class PassportTaskItem;
enum class UIMsg : int32;
struct PassportReward;

// The season: its levels and their rewards, its quests, and the chests of the day.
class PassportScreen final : public Screen<PassportScreenControl> {
 public:
  static inline int32 openType = 0;    // page that it opens on: 1 daily, 2 challenges
  static inline int32 targetItem = 0;  // reward to be shown

  void OnLoadSuccess() override;
  void OnClose() override;
  void OnClickedSystemHelp() override;
  void OnClickBtnUnlock();  // offers the editions

 private:
  using Msg = const Message<UIMsg>&;
  using Items = Map<int32, int32>;

  // ---- The season (PassportScreen.cpp)
  void BindClicks();
  void OnPassportInfo();
  void UpdatePassportInfo();
  void EachSecond();
  void AskAgain();  // for a season or challenges that have run out
  void SelectPage(Handle<SceneObject> button, Handle<SceneObject> panel);
  void OnClickReward();
  void OnClickFashion();
  void OnRedPointRefresh(Msg message);

  // ---- Levels (PassportLevels.cpp)
  void BuildTrack();
  void OnInitializeItem(int32 place, int32 index);
  void RefreshRows();
  void OnClickGetAllRewards();
  void OnReward(Msg message);
  void OpenBuyPanel();
  void OnBuy(Msg message);
  void OnBuyExp();
  void OnLevelUp();
  static void ShowRewards(const std::string& title, const Items& normal, const Items& high, int32 buttons);

  // ---- Quests and chests (PassportQuestPages.cpp)
  struct Page {
    std::vector<Handle<PassportTaskItem>> rows;
  };
  void OpenPassportQuestPanel(Proto::Com::QuestType type);
  void UpdteCurrenQuestPanel();
  void UpdateQuestPanel(Proto::Com::QuestType type);
  void UpdateDailyChestReward();
  void OnClickClaimQuests();
  template <class Reply>
  void OnQuestReward(Msg message);
  void OnSelectChest(Msg message);
  void SetRewardDescPanel();
  void OnChestReward();

  // ---- What a reward looks like (PassportPreview.cpp)
  void OnItemSelect(Msg message);
  void ShowSoulCore(const PassportReward& chosen, int32 core);
  void ShowFashions(const PassportReward& chosen);
  void LoadFinalSoulCore();

  // What the display shows besides, as it was before. It comes back when this goes.
  struct Backdrop {
    explicit Backdrop(Handle<Material> sky);
    ~Backdrop();
    Handle<Material> sky, skyBefore;
    Handle<Camera> camera;
    Camera::ClearFlags clearedBefore{};
    float shadowsBefore = 0;
    const Held<HideCity> city{true};
  };
  std::optional<Backdrop> backdrop_;
  std::optional<Show3DRoleModel> show3dRoleModel;
  bool isInit = false;
  std::pair<int32, int32> trackOf_{-1, -1};  // the level that it began with, the highest one
  int32 promisedItem_ = -1;                  // the season's clothes that were shown last
  int32 sendCount = 0;
  bool isSeasonAsked_ = false, isRefreshAsked_ = false;  // since the last answer

  int32 previewLevel = 0, curStageLevel = 0;
  int32 curShowLevel = 0;  // in the first row
  Page dailyQuests_, seasonQuests_;
  std::set<int32> newChallenges_;  // since it has opened
  Handle<PassportChestItem> selectPassportChestItem;
  std::vector<Handle<class ItemShowCompent>> rewardsShowList;
  Handle<SceneObject> CurSelectBtn, CurSelectPanel;
};
