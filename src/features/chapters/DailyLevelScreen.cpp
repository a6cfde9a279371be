/*
 * Lists the daily levels of one mode, shows the details of the chosen one and starts it. BuildList
 * makes one row per level and hands each RefreshPanel as its callback; RefreshPanel keeps the
 * choice in select_level and in the store, and SetLevel draws texts, price, start button and drops
 * from it. select_level has to be set before SetLevel runs, since SetLevel and SetReward read from
 * it. OnGoToLevel checks the same choice again before it asks to enter.
 */
#include "features/chapters/DailyLevelScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/MsgConst.h"
#include "core/events/DayMsg.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_instance.pb.h"
#include "features/chapters/AdvisedPower.h"
#include "features/chapters/DailyLevelControl.h"
#include "features/chapters/FullBags.h"
#include "features/chapters/modes/InstanceEntranceScreen.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "features/items/ItemShowVo.h"
#include "net/NetDataMgr.h"
#include "net/TextKey.h"
#include "net/send/Levels.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/TittleBar.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/widgets/MainButton.h"

using Proto::CS::InstanceType;

static std::string NameOf(const Data::Instance& row) {
  return GetUIText(TextKey(static_cast<InstanceType>(row.chapter_type())));
}

void DailyLevelScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // A new day or a change of the role can alter tries, energy and power, so both redraw the
  // details of the chosen level.
  Listen(DayMsg::NewDay, On<&DailyLevelScreen::Update>(this));
  Listen(MsgConst::Msg_ServerRoleInfoChange, On<&DailyLevelScreen::Update>(this));
  if (auto modes = GameUIRoots::Get<InstanceEntranceScreen>()) modes->ScreenShow(false);
  TittleBar::ShowTittle(true, On<&DailyLevelScreen::OnClickBack>(this), "", false, 1000, 10);
  BindClick(control->btnStart, On<&DailyLevelScreen::OnGoToLevel>(this));
  BuildList();
  FillBackground();
}

void DailyLevelScreen::FillBackground() {
  auto picture = control->bg;
  auto full = control->fitFullScreenWidget;
  if (!picture || !full) return;
  picture->sprite = control->bgTexture;
  picture->SetAnchor(full->object, 0, 0, 2, 0);
  picture->aspectRatio = 1.33333f;
}

// ---- The list: by level, the hardest first

void DailyLevelScreen::BuildList() {
  auto data = DataManager::Instance();
  // Details and picture stay empty until a level is chosen, also when the lookup below finds
  // nothing.
  Show(control->levelInfo, false);
  control->levelPic->sprite = nullptr;
  auto shown = data->GetInstByIdByDiff(Store()->ShowCurInstance, 1);
  if (!shown) return;
  TittleBar::SetLittle(NameOf(*shown));
  auto rows = data->GetDailyInstancesByType(shown->chapter_type());
  // The minus turns the second key round: level 5 at difficulty 3, 2, 1, then level 6 at 3, 2, 1.
  std::ranges::stable_sort(rows, {}, [](auto row) { return std::pair(row->id(), -row->diffcult()); });
  levels.clear();
  TransformExtension::DestroyAllChild(control->levelGrid->object);
  for (auto row : rows) {
    auto level = AddChild(control->levelGrid->object, control->levelPrefab);
    level->Init(row, On<&DailyLevelScreen::RefreshPanel>(this));
    levels.push_back(level);
  }
  // FirstChoice falls back on levels.back(), so it must not be asked about an empty list.
  if (!levels.empty()) FirstChoice()->ClickLevel(nullptr);
  Show(control->levelPrefab, false);
  control->levelGrid->Reposition();
  if (auto view = control->levelGrid->object->GetAbove<ScrollView>()) view->ResetPosition();
}

Handle<LevelProperty> DailyLevelScreen::FirstChoice() const {
  auto store = Store();
  // A stored difficulty below 1 counts as 1.
  const int32 difficulty = std::max(store->DailyLevelDif, 1);
  for (auto& level : levels)
    if (level->InstData->id() == store->ShowCurInstance && level->InstData->diffcult() == difficulty &&
        level->UnLocked())
      return level;
  // Otherwise the first open level not yet done, which by the sort order is the hardest such one
  // of the lowest id. If there is none, the last row is taken, even if locked.
  auto next = std::ranges::find_if(levels, [](auto& level) { return level->UnLocked() && !level->Complont(); });
  return next == levels.end() ? levels.back() : *next;
}

// ---- The chosen one

void DailyLevelScreen::RefreshPanel(Ptr<Data::Instance> data, Handle<LevelProperty> property) {
  select_level = property;
  Show(control->levelInfo, true);
  auto store = Store();
  store->DailyLevelDif = data->diffcult();
  store->SetInstEnterId(data->id(), data->diffcult());
  SetLevel(*data);
  RefleshLevelState();
}

void DailyLevelScreen::Update() {
  // Messages can arrive before a level is chosen; then there are no details to redraw.
  if (select_level) SetLevel(*select_level->InstData);
}

void DailyLevelScreen::RefleshLevelState() {
  for (auto& level : levels) level->RefreshSelect();
}

void DailyLevelScreen::SetLevel(const Data::Instance& row) {
  auto store = Store();
  const auto type = static_cast<InstanceType>(row.chapter_type());
  const int32 triesLeft = store->GetDailyLevelCanEnter(type);
  // 2 tries of 3 become "[ffdeae]2[-][c4a569]/3[-]", so that the two parts differ in colour.
  control->lbLevelNum->SetText("[ffdeae]" + std::to_string(triesLeft) + "[-][c4a569]/" +
                               std::to_string(store->DailyLevelEnterLimit) + "[-]");
  control->lbLevelName->SetText(NameOf(row));
  control->spDailyLevelType->spriteName = DataManager::DailyLevelTypeToIconName.Or(type);

  auto difficulty = control->lbLevelDiff;
  difficulty->SetText(GetUIText("UIDailyLevel_DiffLevel", {std::to_string(row.gradelimit())}));
  // Measured after the text is set, since the ornaments hang on its width: at 100 they stand at 50
  // + 27 = 77 and at -77.
  const auto side = static_cast<float>(difficulty->Width() / 2 + 27);  // an ornament on each
  for (size_t i = 0; i < std::min<size_t>(difficulty->object->ChildCount(), 2); i++)
    difficulty->object->Child(i)->localPosition = {i == 0 ? side : -side, -1, 0};
  control->levelDiffTable->Reposition();

  control->lbLevelDesc->SetText(GetUIText(row.desc()));
  const bool lacksEnergy = store->GetRoleEnergyCurrent() < row.power();
  control->lbPowerTL->SetText(std::to_string(row.power()));
  ShowLack(control->lbPowerTL, lacksEnergy);
  // Decides the look of the button; OnGoToLevel checks each condition again and gives the reason.
  const bool canStart = !lacksEnergy && triesLeft > 0 && select_level->UnLocked();
  MarkMain(control->btnStart, canStart);  // its caption could hardly be read on dimmed gold
  if (auto look = control->btnStart->Get<Widget>())
    look->color = canStart ? Color::white : Color{0.5f, 0.5f, 0.5f, 0.5f};
  ShowBattleLevel();
  SetReward();
  if (!row.lv_bosspic().empty())
    CommonUtil::LoadSprite("Prefab/UI/$LevelAndMap/$LevelPic/" + row.lv_bosspic(), control->levelPic);
}

void DailyLevelScreen::ShowBattleLevel() {
  auto store = Store();
  ShowAdvisedPower(control->lbBattleLevel, GetUIText("UiBattleLevel"), store->GetInstBattleLevel(store->RoleJobId()));
}

void DailyLevelScreen::SetReward() {
  constexpr size_t kMost = 3;
  auto grid = control->dropGrid;
  // Without an item list the grid is emptied, and gold and coin are left out too.
  if (!select_level || !select_level->InstData || select_level->InstData->item_list().empty())
    return TransformExtension::DestroyAllChild(grid->object);
  const auto& row = *select_level->InstData;
  auto drops = CommonUtil::GetDorpItem(row.item_list());
  // Cut before gold and coin are added: 6 listed items give 3 icons plus up to 2, so five at most.
  // Gold lost in the cut comes back through the check below if drop_gold is above 0.
  drops.resize(std::min(drops.size(), kMost));
  if (row.drop_gold() > 0 && std::ranges::find(drops, kGold, &ItemShowVo::itemId) == drops.end())
    drops.push_back({kGold, 1});
  drops.push_back({kRescueCoin, 1});  // both come each time
  for (size_t i = 0; i < drops.size(); i++) {
    Handle<DropItemInfo> icon;
    // Cells of the level shown before are filled anew. New ones are made when those run out, and
    // just these need the scale set.
    if (i < grid->object->ChildCount()) {
      icon = grid->object->Child(i)->Get<DropItemInfo>();
    } else {
      icon = AddChild(grid->object, control->itemPrefab);
      icon->object->localScale = Vector3::one * 0.67f;
    }
    icon->InitItem(drops[i].itemId, control->itemInfoParent);
    Show(icon, true);
  }
  // Going from five drops to four hides the fifth cell and keeps it for later.
  for (size_t i = drops.size(); i < grid->object->ChildCount(); i++) grid->object->Child(i)->SetActive(false);
  grid->Reposition();
}

// ---- Into it, or back

static void RefuseWith(const std::string& text) {
  SoundManager::PlayUISound(UISoundID::NoClick);
  if (!text.empty()) UISuspendTextMgr::PushCommonTipText(text);
}

void DailyLevelScreen::OnGoToLevel() {
  if (!select_level || !select_level->InstData) return;
  auto store = Store();
  const auto& row = *select_level->InstData;
  // Lock, tries, energy, bags: the first hurdle ends it, so the player gets one reason at a time.
  // Of several lock reasons the first line is told.
  if (!select_level->UnLocked()) return RefuseWith(Split(select_level->lockReasons, '\n')[0]);
  if (store->GetDailyLevelCanEnter(static_cast<InstanceType>(row.chapter_type())) < 1)
    return RefuseWith(GetUIText("UIDailyLevel_NoTimes"));
  if (RefuseWithoutEnergy(row.power()) || RefuseFullBags()) return;
  SoundManager::PlayUISound(UISoundID::BtnLevelStart);
  // The callback is given no level here; RefreshPanel has already put id and difficulty into the
  // store.
  FightLevelTips::EnterOrAsk(select_level->lbLevelName->Text(), store->FightLevel(),
                             store->GetInstBattleLevel(store->RoleJobId()),
                             On<&CClientSendMessage::SendInstanceEnter>());
}

void DailyLevelScreen::OnClickBack() {
  GoBack();
  InstanceEntranceScreen::BackToBook();
}

SCREEN(DailyLevelScreen);
