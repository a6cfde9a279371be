#pragma once
#include <google/protobuf/repeated_ptr_field.h>

#include <array>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "data/KnownIds.h"
#include "engine/ui/Widgets.h"

class DropItemInfo;
class FightUICommonPanel;
class InstanceResultScreen;
class SoulCoreResultItem;
struct WaysOn;
enum class MsgConst : int32;
enum class UIMsg : int32;

// What a level has brought, and the buttons that lead on. After a win two steps come first: the coins of sacrifices and
// rescues are counted up, and treasures fly into the list.
class InstanceRewardPanel final : public Component {
 public:
  enum class FlowSetpType : int32 { None, SaHelp, ExReward };
  static constexpr int32 SacrificeCoin = kSacrificeCoin, SaviorCoin = kRescueCoin;

  // How often an item, or which pieces and soul cores of it, the level has brought.
  struct Reward {
    int32 id = 0, count = 0;
    bool isEquip = false, isExtra = false;  // extra: a treasure
  };
  using Rewards = std::vector<Reward>;

  Handle<Grid> btnsGrid;
  Handle<Button> btnMainCity, btnBackWorld, btnReStart, btnNextLevel, btnBossReStart, btnDailyLevel, btnBackGuildCamp,
      btnRePlunder, btnNextRank;
  Handle<Label> lbReStart, lbNextLevel, lbNextRank, nextRankCostLabel;
  Handle<Sprite> nextRankCostItem;
  Handle<Label> curPower, curPowerText, curPowerBoss, curPowerTextBoss;
  Handle<Widget> dropPanel, btnSkipStepArea, soulcorePanel, dailyLevelPanel, COGOffline, treasureObj;
  Handle<ScrollView> dropScrollView;
  std::vector<Handle<Grid>> dropItemGrids, soulcoreGrids;  // few, many
  Handle<DropItemInfo> dropItemPrefab;
  Handle<SoulCoreResultItem> soulcorePrefab;
  Handle<Label> lbDailyLevelNumBefore, lbDailyLevelNum, lbDailyLevelNumTitle, lbPowerBefore, lbPower, lbPowerTitle;
  Handle<Label> lbuserTime, lbBossTime, treasureObjNum;
  Handle<Sprite> slider;

  void Show(bool win, bool isFirst);
  void ShowDropItem(bool win);
  void ShowBtn(bool win, bool isFirst);
  static Rewards GetItemCombit(const google::protobuf::RepeatedPtrField<Proto::Com::InstanceDropItem>& drops);

  FlowSetpType GetCurrentSetp() const;
  bool IsFlowStepSkip(FlowSetpType step) const;
  void SetFlowStepSkip(FlowSetpType step, bool skip);
  void ShowWinFlowNext(int32 step);

  void Awake() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  struct News;  // what came into the bags

  // ---- The way through (InstanceRewardPanel.cpp)
  Routine ShowWinFlow(bool isFirst);
  void OnClickSkipFlow();
  void LayOut();
  void BeginDay();
  void ShowRuns(int32 remaining, int32 most);
  void ShowUsualLayout();

  // ---- The list (RewardList.cpp)
  void ShowRewardItem(const Rewards& rewards, const News& news, Handle<Grid> grid);
  Handle<DropItemInfo> ShowItemPic(const Data::Item& item, int32 num, Handle<Grid> grid, bool isExtra, bool isFirst);
  Handle<DropItemInfo> ShowEquipPic(int32 item, uint64 id, Handle<Grid> grid, bool isExtra, bool isFirst);
  Handle<DropItemInfo> AddCell(Handle<Grid> grid, bool isExtra, bool isFirst);
  void EachCell(const Reward& reward, const News& news,
                const std::function<void(std::function<void(Handle<Grid>)>)>& add);
  void ReportCoins(const Rewards& rewards);
  void ShowSoulCores();

  // ---- What moves (RewardBonus.cpp)
  Routine ShowSaHelpNumChange(float delay);
  Routine CountUp(Handle<DropItemInfo> cell, int32 addition, bool noGuild, float guildAddition, float delay);
  Routine ShowRewardItemTrea(Rewards treasures, Shared<News> news, Handle<Grid> grid, Handle<FightUICommonPanel> panel);
  void ResultEffect(Handle<FightUICommonPanel> panel, Handle<Grid> grid, Action<> done);

  // ---- Buttons (RewardButtons.cpp)
  void BindButtons();
  void ShowWays(bool isFirst);
  bool OpensNewChapter();
  void FuncUnlockPopTip();
  int32 Energy() const;  // that another fight here costs
  bool LacksEnergy() const;
  void OnPowerChange();
  void SetInstanceRankCost();
  void LoadFinger();
  void GoHome(const WaysOn& ways);
  void OnBackMainCity();
  void OnBackWorld();  // from where he has come
  void OnClickBtnRePlunder();
  void OnRestartBattle();
  void OnNextLevel();
  void OnBackBossBattle();
  void OnNextRank();

  int32 flowStep_ = 0;
  std::array<bool, 2> flowStepSkip_{};
  Handle<DropItemInfo> dropItemInfoSa_, dropItemInfoHelp_;  // the coins
  Handle<InstanceResultScreen> resultScreen_;
  Ptr<Data::Instance> instance_;
  std::vector<std::string> opened_;  // is told once nobody looks at the list any more
  Handle<SceneObject> finger_;
  bool isWin_ = false, haveEnoughItem_ = false;
  bool hasRunsLeft_ = true;  // for one more, in modes with so many runs a day
  bool isRed_ = false;       // the caption of what he lacks the energy for
};
