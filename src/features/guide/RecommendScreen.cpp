/*
 * Advises the player how to grow stronger: a guide rates his fight force area by area, and a menu
 * of groups and pages lists what helps. OnLoadSuccess builds both, then loads an effect, and only
 * when that has come does OnEffect open a page or the guide. The static mainIndex and secondIndex
 * carry the wanted page into that moment, from OpenRecommendScreenByItemId or from the way back
 * that Leave sets up. From then on the two selected buttons hold the state, and Leave closes the
 * screen to start a quest guide.
 */
#include "features/guide/RecommendScreen.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entries/EntryMgr.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/common/Widgets.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_level_partpower.pb.h"
#include "data/data_level_soulpower.pb.h"
#include "data/data_recommend.pb.h"
#include "data/data_recommend_func.pb.h"
#include "data/rows/Levels.h"
#include "engine/render/ParticleSystem.h"
#include "features/city/MainCityScreen.h"
#include "features/guide/RecommendScreenControl.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/session/MultiplayManager.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/UiPanelClip.h"

class ExchangeShopScreen;
class PayShopScreen;
class HandbookScreen;
class DrawCardPanel;

// Gives the same text to every label that it finds below the button.
static void SetTexts(Handle<SceneObject> button, const std::string& text) {
  for (auto& label : button->GetAllBelow<Label>(true)) label->SetText(text);
}

// ---- For others

void RecommendScreen::OpenRecommendScreenByItemId(int32 itemId) {
  auto data = DataManager::Instance();
  if (!data->IsFunctionOpen(FunctionType::RecommendFunc) || !data->GetItemInfo(itemId)) return;
  auto page = data->GetRecommendByItemId(itemId);
  if (!page) return;
  // Stored before the screen opens: OnEffect reads both once loading is over.
  mainIndex = page->groupid();
  secondIndex = page->id();
  GameUIRoots::Open<RecommendScreen>();
}

// Returns the first item of which the bag holds too few, or 0 when there is enough of everything,
// as with an empty list.
int32 RecommendScreen::CheckConsumeEnough(const Map<int32, int32>& consumeDic) {
  for (auto& [item, count] : consumeDic)
    if (Store()->GetRoleBagItemVoQtyByDataId(item) < count) return item;
  return 0;
}

// "1;level,difficulty": once that is passed. "2;function": once that is open.
bool RecommendScreen::DisplayLimitRecommendFunc(Ptr<Data::RecommendFunc> row) {
  if (!row) return false;
  const auto parts = Split(row->display_limit(), ';');
  // A limit that isn't made of two parts is no limit.
  if (parts.size() != 2) return true;
  // Any kind other than 1 is read as a function.
  if (Ex::ParseInt(parts[0]) != 1) return DataManager::Instance()->IsFunctionOpen(FunctionType{Ex::ParseInt(parts[1])});
  const auto level = Split(parts[1], ',');
  const int32 id = Ex::ParseInt(level[0]);
  // "1;1005,2" asks for level 1005 at difficulty 2. Without the second number the difficulty is 0,
  // and a level of 0 always passes.
  return id == 0 || Store()->IsInstancePass(id, level.size() > 1 ? Ex::ParseInt(level[1]) : 0);
}

void RecommendScreen::Leave(int32 guideId) {
  if (auto advice = GameUIRoots::Get<RecommendScreen>()) {
    // BuildMenu names each button by its id. No button gives 0, which leads back to the guide.
    auto idOf = [](Handle<SceneObject> button) { return button ? Ex::ParseInt(button->name) : 0; };
    // The ids are read now and kept in the callback, since closing the screen sets both indices to
    // 1.
    ComeBackTo<RecommendScreen>([main = idOf(advice->selectMainBtn), second = idOf(advice->selectSecondBtn)] {
      mainIndex = main, secondIndex = second;
    });
  }
  GameUIRoots::Close<RecommendScreen>();
  if (AppGlobal::isInPvp) MultiplayManager::Instance()->ClearUI();  // no page of rooms comes when he leaves his
  // The number of titles is read once, so the loop ends even if closing one doesn't shorten the
  // stack.
  for (int32 left = TittleBar::GetTitleStackCount(); left > 0; left--) TittleBar::InvokebtnClose();
  GameUIRoots::Close<ExchangeShopScreen>();
  GameUIRoots::Close<PayShopScreen>();
  GameUIRoots::Close<HandbookScreen>();
  GameUIRoots::Close<DrawCardPanel>();
  // Last, after the screens above have been told to close.
  QuestTrackScreen::NewQuestGuide(guideId);
}

// ---- Life

void RecommendScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // Lives as long as the screen is open; OnClose drops it.
  title_.emplace();
  // The menu has to exist before OnEffect looks for a page in it.
  BuildMenu();
  BuildGuide();
  BindClick(control->btnClose, On<&RecommendScreen::GoBack>(this));
  BindClick(control->btnGuidePanel, On<&RecommendScreen::OnClickGuide>(this));
  SetTxt(control->lbTitle, GetUIText("uiBeStrongTitle"));
  // While this other screen is there, the advice closes at once and the effect isn't requested, so
  // no page opens.
  if (GameUIRoots::GetUI("$AdvertGiftScreen/AdvertGiftScreen.prefab")) return OnClose();
  // The callback may come after the screen has gone or been closed, so it tests both before it
  // goes on.
  ResourceManager::Instance()->LoadResource("arts/effect/$2d_prefeb/$Common/label_checked_eff1.prefab",
                                            [self = Handle(this)](auto, Handle<Object> loaded) {
                                              if (self && !self->IsClosed()) self->OnEffect(loaded.As<SceneObject>());
                                            });
}

void RecommendScreen::OnEffect(Handle<SceneObject> effect) {
  // Without the effect the screen still opens its page; only the glow on the selected button is
  // missing.
  if (effect) {
    goEff = AddChild(control->object, effect);
    for (auto& particles : goEff->GetAllBelow<ParticleSystem>(true)) {
      // One below the list's own order, so that the glow is drawn behind its buttons.
      if (auto renderer = particles->Get<ParticleSystemRenderer>())
        renderer->sortingOrder = control->panelBtnList->sortingOrder - 1;
      // Ties the particles to the list's panel for clipping. Both fields are set before OnStart is
      // called by hand.
      auto clip = particles->Add<UiPanelClip>();
      clip->parentUIPanel = control->panelBtnList;
      clip->Psystem = particles;
      clip->OnStart();
    }
  }
  // A 0 in either index means that no page was asked for, so the guide opens.
  if (mainIndex != 0 && secondIndex != 0)
    OpenPageByIndex(mainIndex, secondIndex);
  else
    OnClickGuide(control->btnGuidePanel);
}

void RecommendScreen::OnClose() {
  // A second call must not run the closing again.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  title_.reset();
  // The next opening starts from group 1, page 1 unless someone stores another page first.
  mainIndex = secondIndex = 1;
}

// ---- The menu: groups that unfold into their pages

void RecommendScreen::BuildMenu() {
  auto data = DataManager::Instance();
  // A vector rather than a map, so the groups keep the order in which the table first names them.
  std::vector<std::pair<int32, std::vector<Ptr<Data::Recommend>>>> shown;  // by group
  for (auto& row : data->GetRecommendList()) {
    // A page appears if at least one of its entries may be shown; a group without such a page
    // never gets a button.
    if (!std::ranges::any_of(data->GetRecommendFuncListByIndex(row->id()), &DisplayLimitRecommendFunc)) continue;
    auto group = std::ranges::find(shown, row->groupid(), [](auto& entry) { return entry.first; });
    if (group == shown.end()) group = shown.insert(shown.end(), {row->groupid(), {}});
    group->second.push_back(row);
  }
  auto add = [&](Handle<SceneObject> copyFrom, int32 id, const std::string& caption, bool active,
                 Action<Handle<SceneObject>> clicked) {
    auto button = AddChild(control->gridPageList->object, copyFrom);
    // The name carries the id: OnClickPage and Leave read it back from there.
    button->name = std::to_string(id);
    button->SetActive(active);
    SetTexts(button, GetUIText(caption));
    BindClick(button, std::move(clicked));
    Select(button, false);
    return button;
  };
  for (auto& [id, rows] : shown) {
    // The group takes its caption from its first page's row. The page buttons start hidden until
    // the group unfolds.
    Group group{
        id,
        add(control->mainBtnPageItem, id, rows[0]->description(), true, On<&RecommendScreen::OnClickMain>(this)),
        {}};
    for (auto& row : rows)
      group.pages.push_back({row->id(), add(control->secondBtnPageItem, row->id(), row->type_desc(), false,
                                            On<&RecommendScreen::OnClickPage>(this))});
    // The first page gets the upper edge of the background and the last one the lower edge; a
    // single page gets both.
    Show(group.pages.front().button->Find("SpBg/SpBgUp"), true);
    auto last = group.pages.back().button;
    Show(last->Find("SpBg/SpBgDown"), true);
    Show(last->Find("SpLineDown"), true);
    Show(last->Find("SpLine"), false);
    groups.push_back(std::move(group));
  }
  // Added before the first layout, so each later one, on folding or unfolding, also scrolls to the
  // chosen page.
  control->gridPageList->onReposition.Add(On<&RecommendScreen::ScrollToSelected>(this));
  control->gridPageList->Reposition();
}

// Points into groups, which BuildMenu has filled by then. No button, or one of no group, gives
// null.
RecommendScreen::Group* RecommendScreen::GroupOf(Handle<SceneObject> button) {
  auto group = std::ranges::find(groups, button, &Group::button);
  return group == groups.end() ? nullptr : &*group;
}

// Accepts an absent button, so callers can pass the former selection without a test.
void RecommendScreen::Select(Handle<SceneObject> button, bool on, bool withEffect) {
  if (!button) return;
  Show(button->Find("GoSelect"), on);
  Show(button->Find("GoUnSelect"), !on);
  if (!on || !withEffect || !goEff) return;
  // There is one effect for the whole menu; it moves to the button chosen last.
  goEff->SetParent(button, false);
  goEff->ResetLocalPose();
}

void RecommendScreen::ShowPages(const Group& group, bool show) {
  for (auto& page : group.pages) Show(page.button, show);
  control->gridPageList->Reposition();
}

void RecommendScreen::HideGuide() {
  // Only an open guide needs its button reset; the panel of pages is shown in either case.
  if (control->goGuidePanel->ActiveSelf()) {
    Show(control->goGuidePanel, false);
    Show(control->btnGuidePanel, true);
    Select(control->btnGuidePanel, false);
  }
  Show(control->goRecommendPanel, true);
}

void RecommendScreen::OnClickMain(Handle<SceneObject> button) {
  SoundManager::PlayUISound(UISoundID::RecommendPage);
  HideGuide();
  auto* group = GroupOf(button);
  if (!group) return;
  // A second click on the same group folds its pages or unfolds them again, and leaves the chosen
  // page alone.
  if (selectMainBtn == button) return ShowPages(*group, !group->pages.front().button->ActiveSelf());
  // Only one group is unfolded at a time, so the former one folds first.
  if (auto* old = GroupOf(selectMainBtn)) {
    Select(selectMainBtn, false);
    ShowPages(*old, false);
  }
  selectMainBtn = button;
  Select(button, true, true);
  ShowPages(*group, true);
  // A newly chosen group opens its first page at once.
  OnClickPage(group->pages.front().button);
}

void RecommendScreen::OnClickPage(Handle<SceneObject> button) {
  SoundManager::PlayUISound(UISoundID::RecommendPage);
  HideGuide();
  // This page is already filled in. After the guide there is no selected page, so any click fills
  // the list again.
  if (selectSecondBtn == button) return;
  Select(selectSecondBtn, false);
  selectSecondBtn = button;
  Select(button, true);
  UpdateRecommendItemList(Ex::ParseInt(button->name));
}

void RecommendScreen::OnClickGuide(Handle<SceneObject>) {
  if (control->goGuidePanel->ActiveSelf()) return;
  if (selectMainBtn) {
    // Goes first, because OnClickMain shows the panel of pages, which is hidden just below.
    OnClickMain(selectMainBtn);
    Select(selectMainBtn, false);
  }
  Select(selectSecondBtn, false);
  Show(control->goRecommendPanel, false);
  Show(control->goGuidePanel, true);
  // With nothing selected, Leave stores 0 for both and the player comes back to the guide.
  selectMainBtn = selectSecondBtn = nullptr;
  Select(control->btnGuidePanel, true, true);
}

void RecommendScreen::OpenPageByIndex(int32 main, int32 second) {
  if (main == 0 || second == 0) return;
  auto group = std::ranges::find(groups, main, &Group::id);
  // The group may be absent, as BuildMenu leaves out groups with nothing to show.
  if (group == groups.end()) return;
  OnClickMain(group->button);
  auto page = std::ranges::find(group->pages, second, &Page::id);
  // If the page isn't in the menu, whatever OnClickMain has left open stays.
  if (page != group->pages.end()) OnClickPage(page->button);
}

// Scrolls the list so that the chosen page is in view.
void RecommendScreen::ScrollToSelected() {
  if (!selectSecondBtn) return;
  auto& panel = *control->panelBtnList;
  const float height = std::abs(panel.clipRegion.w + panel.clipRegion.y);
  const float y = std::abs(selectSecondBtn->localPosition.y);
  // In a view 400 high, a button at 600 scrolls the list by 400 and so stands 200 below the top;
  // one at 300 needs no scrolling.
  const float by = y > height ? y - height / 2 : 0;
  // The clip moves against the panel by the same amount, so the window stays in place while its
  // content moves.
  panel.clipOffset.y = -by;
  panel.object->localPosition = {0, by, 0};
}

void RecommendScreen::UpdateRecommendItemList(int32 page) {
  const auto rows = DataManager::Instance()->GetRecommendFuncListByIndex(page);
  for (size_t i = 0; i < rows.size(); i++) {
    // Cells are reused from page to page; a new one is made only when a page needs more than any
    // before.
    if (i == itemList.size())
      itemList.push_back(AddChild(control->gridRecommendItemList->object, control->itemTemplate));
    const bool isShown = DisplayLimitRecommendFunc(rows[i]);
    Show(itemList[i], isShown);
    if (!isShown) continue;
    // Before Init, which copies this template for the stars.
    itemList[i]->starItemTemplate = control->starItemTemplate;
    itemList[i]->Init(rows[i], static_cast<int32>(i));
  }
  // Cells left over from a longer page are hidden, not destroyed.
  for (size_t i = rows.size(); i < itemList.size(); i++) Show(itemList[i], false);
  control->gridRecommendItemList->Reposition();
  // A spring still running would pull the list back to its old target.
  if (auto spring = control->scRightPanel->Get<SpringMove>()) spring->target = {};
  control->scRightPanel->ResetPosition();
}

// ---- How the role stands

float RecommendScreen::GetFightForceByCalType(int32 type) {
  auto store = Store();
  // The numbers are the part_type of the table: attributes, equipment, runes, soul cores, entries.
  // An unknown type counts as 0.
  switch (type) {
    case 1: return static_cast<float>(CalFightforce(store->RoleAttackInfo->base_layer()));
    case 2: return static_cast<float>(store->GetEquipFightVal(store->EquipsOnBody()));
    case 3: return static_cast<float>(store->GetRuneFightVal(store->EquipsOnBody()));
    case 4: return static_cast<float>(store->GetSoulCoreFightForce());
    case 5: return store->EntryMgr()->fightValue;
    default: return 0;
  }
}

void RecommendScreen::BuildGuide() {
  auto store = Store();
  auto data = DataManager::Instance();
  const int32 force = store->FightForce();
  SetTxt(control->lbCurrentFightForce, force);
  MainCityScreen::SetHeadIconNameByJob(control->spHeadIcon, store->RoleJobId(), store->JobSkillType());
  // His present force picks the tier, and the tier names the recommended force and the areas to
  // rate. Without a tier the list stays empty.
  auto tier = data->GetLevelSoulPowerByCurrentSP(force);
  if (!tier) return;
  SetTxt(control->lbRecommendFightForce, tier->soulvalue_all());
  std::vector<Ptr<Data::LevelPartpower>> areas;
  // Areas that open at a higher level than the hero's are left out.
  for (int32 id : GetLevelSoulPowerModuleList(*tier))
    if (auto area = data->GetLevelPartPowerById(id); area && area->openlevel() <= store->RoleBaseInfo->level())
      areas.push_back(area);
  CommonUtil::InitGridList(
      areas, control->gridGuideList, control->itemTemplate2,
      [](const Ptr<Data::LevelPartpower>& area, Handle<RecommendGuideItem> row) {
        row->Init(area, GetFightForceByCalType(area->part_type()));
      },
      true);
}

void RecommendGuideItem::Init(Ptr<Data::LevelPartpower> area, float current) {
  // Kept for the two buttons, which read their targets from it when clicked.
  data = area;
  SetTxt(lbType, GetUIText(area->part_name()));
  CommonUtil::LoadSprite("Atlas/$Icon/UINPCFuncIcon", area->part_icon(), spIcon);
  // A force of 300 where 1200 is recommended fills a quarter; the max keeps a recommended value of
  // 0 from being divided by.
  spProgressBar->fillAmount = current / static_cast<float>(std::max(area->recommend_value(), 1));
  SetTxt(lbGrade, GetRecommendGrade(current, area->recommend_value()));
  BindClick(btnResource, On<&RecommendGuideItem::OnClickBtnResource>(this));
  BindClick(btnUp, On<&RecommendGuideItem::OnClickBtnUp>(this));
  // A forward_road of 0 means that there is nowhere to send the player.
  Show(btnUp, area->forward_road() != 0);
}

// The best grade comes last in the settings: "share,name" each.
std::string RecommendGuideItem::GetRecommendGrade(float current, int32 recommended) {
  using enum GlobalType;
  // From best to worst, so the first share that is reached decides. With shares of 1, 0.8 and 0.5,
  // a force of 900 out of 1000 gets the name for 0.8.
  for (auto grade : {RecommendGrade5, RecommendGrade4, RecommendGrade3, RecommendGrade2, RecommendGrade1}) {
    const auto parts = Split(DataManager::Instance()->GetGlobalValue(grade, ""), ',');
    // A setting that isn't made of exactly two parts is passed over.
    if (parts.size() == 2 && Ex::ParseFloat(parts[0]) <= current / static_cast<float>(recommended))
      return GetUIText(parts[1]);
  }
  return "";
}

void RecommendGuideItem::OnClickBtnResource(Handle<SceneObject>) {
  auto tables = DataManager::Instance();
  // skip_road names an entry, and the entry's index names the page that lists it. The screen stays
  // open and only turns to that page.
  auto function = tables->GetRecommendFuncById(data->skip_road());
  auto page = function ? tables->GetRecommendById(function->index()) : nullptr;
  if (!page) return;
  if (auto screen = GameUIRoots::Get<RecommendScreen>()) screen->OpenPageByIndex(page->groupid(), page->id());
}
void RecommendGuideItem::OnClickBtnUp(Handle<SceneObject>) {
  // Asked first, so the advice stays open when the function isn't available yet.
  if (QuestTrackScreen::CheckFunctionOpen(data->forward_road())) RecommendScreen::Leave(data->forward_road());
}

// ---- What helps

void RecommendItem::Init(Ptr<Data::RecommendFunc> row, int32 index) {
  info = row;
  SetTxt(lbItemName, GetUIText(row->description()));
  BindClick(btnGuide, On<&RecommendItem::OnClickBtnGuide>(this));
  UpdateStarList(row->star_num());
  // Two backgrounds take turns: index 0 gives bg_right1, 1 gives bg_right2, 2 gives bg_right1
  // again.
  spBg->spriteName = "bg_right" + std::to_string(index % 2 + 1);
}
void RecommendItem::UpdateStarList(int32 stars) {
  while (std::ssize(startItemList) < stars) startItemList.push_back(AddChild(gridStarList->object, starItemTemplate));
  // Stars are added but never removed: a cell that had five and now needs three hides the last
  // two.
  for (size_t i = 0; i < startItemList.size(); i++) Show(startItemList[i], static_cast<int32>(i) < stars);
  gridStarList->Reposition();
}
void RecommendItem::OnClickBtnGuide(Handle<SceneObject>) {
  if (QuestTrackScreen::CheckFunctionOpen(info->guide_id())) RecommendScreen::Leave(info->guide_id());
}
SCREEN(RecommendScreen);
