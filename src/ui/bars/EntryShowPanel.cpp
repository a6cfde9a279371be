/*
 * Fills grids with the icons of affixes and explains the one that is clicked. In a fight the grid
 * gets the two affixes drawn with the room's seed; in the room it gets the whole lists of the
 * chosen mode. Both ways empty the grid, copy the template through Add and lay the grid out again.
 * A click goes from the icon's callback to Explain, which opens the panel, and closing it notes
 * the time, so that the same click can't open it again.
 */
#include "ui/bars/EntryShowPanel.h"

#include "core/ExUIEvent.h"
#include "core/TransformExtension.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_foe_tag.pb.h"
#include "data/data_multiplayer_boss.pb.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/ranked/InstanceRankMonsterInfo.h"
#include "features/session/RelaySceneClient.h"
#include "lang/Text.h"
#include "ui/Pictures.h"
#include "ui/widgets/RawTouches.h"

static void ShowIcon(const Data::FoeTag& tag, Handle<Sprite> sprite) {
  // Needs two parts split by ';'. With fewer, the sprite keeps the picture it had.
  if (const auto icon = Split(tag.job_icon(), ';'); icon.size() > 1) CommonUtil::LoadSprite(icon[0], icon[1], sprite);
}

// ---- One icon

void EntryInfoShowItem::Fields(FieldList& f) {
  f("entryIcon", entryIcon)("entryIconBg", entryIconBg, Optional)("entryName", entryName, Optional);
  f("entryButton", entryButton)("selectBg", selectBg, Optional);
}

void EntryInfoShowItem::InitEntryInfo(int32 id, Action<Handle<EntryInfoShowItem>> callback, bool isBoss) {
  auto tag = DataManager::Instance()->GetFoeTag(id);
  // Leaves before anything has changed: no click is bound either.
  if (!tag) return Console::Error("There is no affix " + std::to_string(id));
  entryId = id;
  ShowIcon(*tag, entryIcon);
  if (entryName) entryName->SetText(GetUIText(tag->name()));
  clickEntryCallback = std::move(callback);
  BindClick(entryButton, On<&EntryInfoShowItem::OnClickEntry>(this));
  if (entryIconBg) entryIconBg->spriteName = isBoss ? "pic_TuanBen_BuffBG" : "pic_TuanBen_BuffBG2";
}

void EntryInfoShowItem::SetSelect(bool isActive) {
  if (selectBg) selectBg->SetActive(isActive);
}

// ---- All of them

void EntryShowPanel::Fields(FieldList& f) {
  f("entryItemTemplate", entryItemTemplate)("entryGrid", entryGrid)("entryGrid2", entryGrid2, Optional);
  f("entryPanel", entryPanel)("entryDescRoot", entryDescRoot)("entryIcon", entryIcon)("entryName", entryName);
  f("entryDesc", entryDesc)("btnCloseMask", btnCloseMask);
}

void EntryShowPanel::Awake() {
  entryPanel->SetActive(false);
  btnCloseMask->object->SetActive(false);
  btnCloseMask->BindEventInClick(On<&EntryShowPanel::OnClickCloseEntryPanel>(this));
  btnCloseMask->BindEventInPressClick(On<&EntryShowPanel::OnClickCloseEntryPanel>(this));
  BindClick(btnCloseMask->object, On<&EntryShowPanel::OnClickCloseEntryPanel>(this));  // for keys
}
// In a fight the mouse was only free for a look.
void EntryShowPanel::Update() {
  if (Input::cursorLocked) OnClickCloseEntryPanel();
}
void EntryShowPanel::OnDestroy() {
  if (btnCloseMask) btnCloseMask->ReleaseAllEvent();
}

namespace {

struct Tags {
  std::string boss, player;  // "id$more;id"
};
// Modes outside 1 to 4 give two empty lists, which hides the caption in the room.
Tags TagsOf(const Data::MultiplayerBoss& row, int32 nestType) {
  switch (nestType) {
    case 1: return {row.boss_tag_mode1(), row.player_entry_mode1()};
    case 2: return {row.boss_tag_mode2(), row.player_entry_mode2()};
    case 3: return {row.boss_tag_mode3(), row.player_entry_mode3()};
    case 4: return {row.boss_tag_mode4(), row.player_entry_mode4()};
    default: return {};
  }
}

}  // namespace

// Tags without a row get no icon, and nothing takes their place.
void EntryShowPanel::Add(Handle<Grid> grid, const std::string& tags, const Clicked& clicked, bool isBoss) {
  for (auto& part : Split(tags, ';')) {
    // From "12$3;15" come the ids 12 and 15: what follows '$' plays no part here.
    const int32 id = Ex::ParseInt(Split(part, '$')[0]);
    // Checked before the copy is made, since InitEntryInfo would only log and leave a bare
    // template in the grid.
    if (!DataManager::Instance()->GetFoeTag(id)) continue;
    auto icon = entryItemTemplate->Copy(grid->object);
    icon->SetActive(true);
    icon->Get<EntryInfoShowItem>()->InitEntryInfo(id, clicked, isBoss);
  }
}

// In the fight: what has been drawn for it, not all that could have been.
void EntryShowPanel::ShowTeamBattleEntryInfo(int32 levelId, int32 nestType, bool isDynamic) {
  auto row = DataManager::Instance()->GetMultiplayerBossByLevelId(levelId);
  if (!row) return Console::Error("No affixes are known of team level " + std::to_string(levelId));
  auto host = RelaySceneClient::Room();
  if (!host) return;  // the line is lost
  // The draw takes its seed from the room, which is why nothing can be shown without one.
  const auto drawn = DataManager::Instance()->GetMultiplayerNestEntry(row, nestType, host->EntryRandomSeed);
  const Clicked clicked = isDynamic ? Clicked(On<&EntryShowPanel::OnClickDynamicShowEntryDesc>(this))
                                    : Clicked(On<&EntryShowPanel::OnCliclStaticShowEntryDesc>(this));
  TransformExtension::DestroyAllChild(entryGrid->object);
  // Each side has drawn a single id; as text it is a list of one for Add. Both share one grid, the
  // boss's first.
  Add(entryGrid, std::to_string(drawn->bossTag), clicked, true);
  Add(entryGrid, std::to_string(drawn->playerTag), clicked, false);
  entryGrid->Reposition();
}

// Each side has a grid of its own here, so entryGrid2 has to be set. The explanation stands beside
// the icon.
void EntryShowPanel::ShowTeamBattleEntryInfoInRoom(int32 levelId, int32 nestType) {
  auto row = DataManager::Instance()->GetMultiplayerBossByLevelId(levelId);
  if (!row) return;
  const Tags tags = TagsOf(*row, nestType);
  auto fill = [&](Handle<Grid> grid, const std::string& list, bool isBoss) {
    TransformExtension::DestroyAllChild(grid->object);
    Add(grid, list, On<&EntryShowPanel::OnClickDynamicShowEntryDesc>(this), isBoss);
    grid->Reposition();
  };
  fill(entryGrid, tags.boss, true);
  fill(entryGrid2, tags.player, false);
  if (auto caption = object->Find("caption")) caption->SetActive(!tags.boss.empty() || !tags.player.empty());
}

// ---- What one means

void EntryShowPanel::Explain(Handle<EntryInfoShowItem> item, bool isDynamic) {
  // Closed at 10.0, the same icon stays deaf until 10.5, while another one opens at once. Unscaled
  // time keeps this half second the same in a slowed fight.
  constexpr double kClick = 0.5;                                                         // s
  if (isShow || (item == selectItem && Time::unscaledTime - closedAt < kClick)) return;  // this click has closed it
  selectItem = item;
  item->SetSelect(true);
  auto tag = DataManager::Instance()->GetFoeTag(item->ID());
  if (!tag) return;
  if (isDynamic) {
    // First the icon's place in the world, then 50 to the left in the parent's units; the other
    // way round the shift would be overwritten.
    entryDescRoot->SetPosition(item->object->Position());
    entryDescRoot->localPosition.x -= 50;
  }
  isShow = true;
  ShowIcon(*tag, entryIcon);
  entryName->SetText(GetUIText(tag->name()));
  entryDesc->SetText(GetUIText(tag->des()));
  entryPanel->SetActive(true);
  btnCloseMask->object->SetActive(true);
}

void EntryShowPanel::OnClickCloseEntryPanel() {
  // Update calls this in each frame while the cursor is locked. Without the check closedAt would
  // move on every time, though nothing was closed.
  if (!isShow) return;
  if (selectItem) selectItem->SetSelect(false);
  closedAt = Time::unscaledTime;
  isShow = false;
  entryPanel->SetActive(false);
  btnCloseMask->object->SetActive(false);
}
