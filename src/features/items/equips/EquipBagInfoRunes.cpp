// The places for runes on a piece, the words in them, and how the places are rolled anew.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_rune.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_item.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/rows/Icons.h"
#include "engine/scene/Time.h"
#include "features/forge/RuneBagInfo.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagInfo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "lang/Lists.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Quests.h"
#include "net/send/Runes.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using Proto::Com::RunePosInfo;
using enum UISoundID;

namespace {

// Pictures by the type of a place.
AtlasSprite Empty(int32 type) {
  // Types count from 1, so type 1 takes the first name. Anything outside 1 to 4 gives an empty
  // picture instead of reading past the array.
  static constexpr const char* kNames[] = {"icon_Ti_Add", "icon_Liu_Add", "icon_Ling_Add", "icon_Yuan_Add"};
  return type >= 1 && type <= 4 ? AtlasSprite{"RuneIcon", kNames[type - 1]} : AtlasSprite();
}
AtlasSprite Lit(int32 type) {
  AtlasSprite picture = Empty(type);
  // Type 2 becomes "icon_Liu_Add_JiHuo". An empty name stays empty, or the ending alone would be
  // taken for a picture.
  return picture.sprite.empty() ? picture : AtlasSprite{picture.atlas, picture.sprite + "_JiHuo"};
}

size_t LengthOf(int32 word) {
  auto group = DataManager::Instance()->GetRuneGroupByid(word);
  // A word without a group has length 0, so it lights no places and sorts behind longer ones.
  return group ? group->size() : 0;
}

}  // namespace

const RuneLink& EquipBagInfo::Link(int32 link) const {
  auto& growth = mItemInfo->eInfo->equip_grow_info();
  // Any number other than 2 means the first link. The reference points into the piece, so it must
  // not be kept after mItemInfo changes.
  return link == 2 ? growth.runelink2() : growth.runelink1();
}
static Shared<RunePosInfo> PlaceOf(const RoleBagItemVo& piece, int32 link, int32 i) {
  auto& growth = *piece.eInfo->mutable_equip_grow_info();
  // Points at the place inside the piece, not at a copy, and is handed over together with the
  // piece that contains it. i counts from 0 and must be below the size of the link.
  return {piece.eInfo, link == 2 ? growth.mutable_runelink2(i) : growth.mutable_runelink1(i)};
}

// ---- Words

// Those that fit the first link, the best first.
std::vector<Ptr<Data::RuneWords>> EquipBagInfo::RuneWordCandidates() const {
  auto store = Store();
  const int32 wearPos = mItemInfo->eData->wear_pos();
  auto words = DataManager::Instance()->GetRuneWordsByRunePosType(Link(1), wearPos);
  auto key = [&](const Data::RuneWords& word) {
    // False sorts before true, so the negated tests put words that pass them first. Length is
    // negated too: lengths 3 and 4 become -3 and -4, and the longer word leads. The id settles
    // ties, which keeps the order the same each time.
    return std::tuple(!store->GetRuneWordsState(word.id(), Link(1), wearPos),
                      !store->GetRuneWordFinishByRuneword(word, mItemInfo->eInfo),
                      -static_cast<int32>(LengthOf(word.id())), word.id());
  };
  Sort(words, [&](auto& a, auto& b) { return key(*a) < key(*b); });
  return words;
}
Ptr<Data::RuneWords> EquipBagInfo::WordInReach() const {
  // The list is already sorted, so the first word that passes is the best one. Null when none
  // does.
  for (auto& word : RuneWordCandidates())
    if (Store()->GetRuneWordFinishByRuneword(*word, mItemInfo->eInfo)) return word;
  return nullptr;
}

static std::string GetRuneEntryText(int32 entryId, int32 level, bool isFirst, bool isActive) {
  const auto value = static_cast<float>(RoleBagItemVo::GetRuneEntryVal(entryId));
  auto entry = DataManager::Instance()->GetEntryById(entryId);
  // The first line has no level in front, because the title above it already shows one.
  return (isActive ? "[d7c8a6]" : "[737373]") + (isFirst ? "" : "Lv." + std::to_string(level) + GetUIText("uiColon")) +
         GetUIText(entry ? entry->desc() : "",
                   {DataManager::GetRuneEntryValueColorText(value, false, true, entryId, 0)});
}

void EquipBagInfo::CreatRuneWords(std::pair<int32, int32> word, Handle<TableLayout> table, Handle<Label> title) {
  // The pair holds the word's id and its level. Id 0 means that no word is active, which hides
  // table and title.
  auto [id, level] = word;
  Show(table, id != 0);
  Show(title, id != 0);
  if (id == 0) return;
  // Sent each time an active word is shown, even if its row is then not found.
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::RuneYoke, 1, 0, 0);
  auto row = DataManager::Instance()->GetRuneWordsInfo(id, level);
  if (!row) return;
  // Removed at once, so that the old lines are gone when the table is laid out below.
  TransformExtension::DestroyImmediateAllChild(table->object);
  bool isFirst = true;
  for (auto& [from, byLevel] : DataManager::Instance()->GetRuneWordsLevelInfo(id)) {
    // Uses the entry for the level reached if this group has one, else the one at which the group
    // starts. At level 2, a group that starts at 5 shows its level 5 entry in grey. The starting
    // level must therefore be a key of its own group.
    const int32 key = byLevel.contains(level) ? level : from;
    if (isFirst)
      title->SetText(GetUIText(row->name()) + " Lv." + std::to_string(key) +
                     (Store()->RuneWordsRepeat(id) ? " " + GetUIText("runeWordRepeatTip") : ""));
    AddChild(table->object, mControl->lbRuneAttribute)
        ->SetText(GetRuneEntryText(byLevel.at(key), key, isFirst, level >= from));
    isFirst = false;
  }
  table->Reposition();
}

// ---- Places

void EquipBagInfo::RuneUpdata() {
  auto& c = *mControl;
  if (mItemInfo) ShowFight();  // runes count
  auto store = Store();
  // Runes are shown only while the equipment screen exists, so the same piece in another setting
  // has none.
  const bool isShown = GameUIRoots::Get<EquipBagScreen>() && mItemInfo && mItemInfo->eInfo &&
                       store->GetRuneState(*mItemInfo) && !store->isLimitState;
  // Hidden before the test, so that an early return leaves nothing of the last piece. Some of
  // these are also the patterns that are copied below.
  for (auto& part : {c.runeArea->object, c.itemEquipRune->object, c.lbRuneAttribute->object, c.lbRuneTip->object})
    Show(part, false);
  if (!isShown) return;
  const int32 wearPos = mItemInfo->eData->wear_pos();
  const auto word1 = store->GetActiveRuneWords(Link(1), wearPos), word2 = store->GetActiveRuneWords(Link(2), wearPos);
  // A suggestion is made only while the first link has no active word.
  const auto hint =
      DataManager::Instance()->IsFunctionOpen(FunctionType::RuneWords) && word1.first == 0 ? WordInReach() : nullptr;
  Show(c.runeArea, true);
  Show(c.lbRuneTip, static_cast<bool>(hint));
  RuneBagInfo::equipBagInfo = this;
  TransformExtension::DestroyImmediateAllChild(c.runeGrid->object);
  // One row holds exactly the first link, so the second starts on a new row. The first must be
  // added first for this to work.
  c.runeGrid->maxPerLine = Link(1).size();
  RunePos_1.clear();
  RunePos_2.clear();
  // Lights as many places from the start as the suggested word is long. The second link gets no
  // suggestion.
  ShowRuneLink(1, hint ? static_cast<int32>(LengthOf(hint->id())) : 0);
  ShowRuneLink(2, 0);
  c.runeGrid->Reposition();
  CreatRuneWords(word1, c.runeWords1, c.lbRuneWords1);
  CreatRuneWords(word2, c.runeWords2, c.lbRuneWords2);
  c.runeArea->Reposition();
}

void EquipBagInfo::ShowRuneLink(int32 link, int32 lit) {
  for (int32 i = 0; i < Link(link).size(); i++) {
    auto place = PlaceOf(*mItemInfo, link, i);
    auto widget = AddChild(mControl->runeGrid->object, mControl->itemEquipRune);
    SetRuneIcon(place->isunlock(), place->runeid(), widget->icon, place->postype(), widget->name_);
    // The line joins a place to the one before it, which the first does not have.
    Show(widget->line, i > 0);
    Show(widget->tipSp, i < lit);
    Show(widget->lightKuang, i < lit);
    if (i < lit) ItemShowCompent::SetItemIcon(widget->lightKuang, Lit(place->postype()));
    // The handler holds the place itself and not the index, so it does not depend on the loop.
    BindClick(widget, {this, [this, place] { RuneIconClick(place); }});
    (link == 2 ? RunePos_2 : RunePos_1).push_back(widget);
  }
}

void EquipBagInfo::SetRuneIcon(bool isUnLook, int32 runeID, Handle<Sprite> icon, int32 PosType, Handle<Label> label) {
  auto data = DataManager::Instance();
  // A closed place shows the lock whatever its type and rune. An open one without a rune shows the
  // picture of its type.
  if (!isUnLook || runeID < 1) {
    ItemShowCompent::SetItemIcon(icon, isUnLook ? Empty(PosType) : AtlasSprite{"RuneIcon", "icon_Yuan_Lock"});
    return SetTxt(label, GetUIText(isUnLook ? "uiEquipBagInfo_lbRuneVoidSlot" : "uiEquipBagInfo_lbRuneNoSlot"));
  }
  // One id is used for both the item and the rune. If either row is missing, icon and label stay
  // as they were.
  auto item = data->GetItemInfo(runeID);
  auto rune = data->GetRuneInfo(runeID);
  if (!item || !rune) return;
  ItemShowCompent::SetItemIcon(icon, IconRes(*item));
  Show(label, true);
  SetTxt(label, "Lv.[ECC76C]" + std::to_string(rune->level()) + "[ffffff]" + GetUIText("uiColon") + "[ECC76C]" +
                    GetUIText(item->name()));
}

void EquipBagInfo::RuneIconClick(Shared<RunePosInfo> place) {
  std::string tips;
  // The check fills in the reason, which is then shown to the player.
  if (!DataManager::Instance()->IsFunctionOpen(FunctionType::Rune, tips)) return Refuse(tips);
  SoundManager::PlayUISound(BtnNormalClick);
  // The same fields as in OnClickRune, but with one place chosen. All of them are set before the
  // window opens.
  RuneBagInfo::runePosInfo = place;
  RuneBagInfo::equipBagInfo = this;
  RuneBagInfo::runeInfo = DataManager::Instance()->GetRuneInfo(place->runeid());
  RuneBagInfo::equipInfoVo = mItemInfo;
  RuneBagInfo::runeBagInfoType = RuneBagInfoType::equipRune;
  GameUIRoots::Open<RuneBagInfo>();
}

void EquipBagInfo::UnLockRunePos(uint64 id, const RunePosInfo& place) {
  auto screen = GameUIRoots::Get<EquipBagScreen>();
  if (!screen) return;
  screen->ShowUnlockRunePosCost(DataManager::Instance()->GetGlobalValue(GlobalType::RuneUnlockCost, ""),
                                [id, link = place.runelink(), position = place.runepos()] {
                                  CClientSendMessage::SendRunePosUnlockReq(id, link, position);
                                });
}

void EquipBagInfo::ShowEquipRuneEffect() {
  auto place = RuneBagInfo::runePosInfo;
  if (!place) return;
  auto& widgets = place->runelink() == 2 ? RunePos_2 : RunePos_1;
  // Positions count from 1, so position 3 is widget 2. A position of 0 wraps to a huge index,
  // which the size test below turns away.
  const auto i = static_cast<size_t>(place->runepos() - 1);
  if (i >= widgets.size()) return;
  auto effect = widgets[i]->object->Find("UI_EquipBag_RuneSet" + std::to_string(place->postype()) + "_eff");
  Show(effect, true);
  // Hidden again after a second and a half, so that the effect can be shown anew next time.
  Invoke(Action<>(this, [effect] { Show(effect, false); }), 1.5f);
}

// ---- Rolling places anew

void EquipBagInfo::RefreshRunePosRandom(bool refresh, bool showEffect) {
  // With refresh the buttons are made again and the locks forgotten. Without it the existing
  // buttons are updated, so there must be one for each place already.
  auto& c = *mControl;
  ItemShowCompent::SetItemIcon(c.spRandomIcon, IconRes(*mItemInfo->eData));
  isRunePosRandomPanel = true;
  // Notes when a result came on screen; OnClickResharpen uses it to hold back a press that follows
  // too soon.
  if (showEffect) rolledAt_ = Time::unscaledTime;
  Show(c.RunePosRandom, true);
  if (refresh) {
    TransformExtension::DestroyImmediateAllChild(c.gridRandom->object);
    // Buttons and locks go together with the objects destroyed above, or the handles would point
    // at what no longer exists.
    for (int32 link : {1, 2}) Rolled(link) = {};
  }
  const bool hasSecond = !Link(2).empty();
  Show(c.link1, !Link(1).empty());
  Show(c.link2, hasSecond);
  // Two links stand side by side, so the first moves left. A single one takes the middle position.
  c.link1->object->localPosition = hasSecond ? Vector3{-73.2f, 115, 0} : Vector3{-5.5f, 115, 0};
  c.gridRandom->object->localPosition = hasSecond ? Vector3{-73.8f, 40.7f, 0} : Vector3{-6.1f, 40.7f, 0};
  c.gridRandom->maxPerLine = Link(1).size();
  for (int32 link : {1, 2}) {
    // Starts at -2 so that at least two open places remain to be rolled. Five open places allow
    // three locks; a single one gives -1, which allows none.
    Rolled(link).canLock = -2;
    for (int32 i = 0; i < Link(link).size(); i++) {
      auto place = PlaceOf(*mItemInfo, link, i);
      if (refresh) Rolled(link).buttons.push_back(AddChild(c.gridRandom->object, c.itemRandomRunePos));
      Rolled(link).buttons.at(static_cast<size_t>(i))->RefreshUI(place, this, showEffect && place->isunlock());
      Rolled(link).canLock += place->isunlock();
    }
  }
  Show(c.itemRandomRunePos, false);
  c.gridRandom->Reposition();
  // A fresh panel starts at the first link, while an update keeps the player's choice. Either way
  // this also works out the price.
  ChangeRuneLink(refresh ? 1 : checkRuneLink);
  const auto words = RuneWordCandidates();
  c.lbRandomTip->SetText(words.empty() ? "" : GetUIText("uiRune_lbActiveRunewordsShow", {GetUIText(words[0]->name())}));
}

void EquipBagInfo::ChangeRuneLink(int32 Link) {
  // The parameter hides the method of the same name in this function.
  checkRuneLink = Link;
  mControl->link1->spriteName = Link == 1 ? "Pic_ShengJi1" : "Pic_ShengJi6";
  mControl->link2->spriteName = Link == 2 ? "Pic_ShengJi1" : "Pic_ShengJi6";
  for (int32 link : {1, 2})
    for (auto& button : Rolled(link).buttons) {
      const bool isChosen = link == Link;
      button->line->spriteName = isChosen ? "Pic_ShengJi2" : "Pic_ShengJi5";
      button->icon->color = isChosen ? Color::white : Color{0.4f, 0.4f, 0.4f, 1};
      Show(button->lineEffect, isChosen);
      Show(button->line, !isChosen);
      if (isChosen) continue;
      // Choosing a link drops the marks of the other. Its stored locks are cleared in
      // RefreshCostBtn, called at the end, and the two must stay in step.
      button->isLock = false;
      Show(button->lockSp, false);
    }
  Show(mControl->btnRandomCost, true);
  RefreshCostBtn(Link);
}

void EquipBagInfo::RefreshCostBtn(int32 Link) {
  Rolled(Link == 1 ? 2 : 1).locks.clear();
  const auto price = Split(DataManager::Instance()->GetGlobalValue(GlobalType::RuneResharpen, ""), ',');
  // The price reads as item, then count. If there is no count, it is taken as 0.
  const int32 count = price.size() > 1 ? Ex::ParseInt(price[1]) : 0;
  auto& roll = *mControl->btnRandomCost;
  // Each lock adds the base count once more: a count of 2 with two locks costs 2 * 3 = 6.
  roll.SetCost(Ex::ParseInt(price[0]), count * (static_cast<int32>(Rolled(Link).locks.size()) + 1));
  roll.SetReady(true);
}

bool EquipBagInfo::LockRunePos(const ItemBtnRandomRunePos& place) {
  const int32 link = place.runePosInfo->runelink(), position = place.runePosInfo->runepos();
  auto& locks = Rolled(link).locks;
  // isLock is still the state before the click, so a locked place is being opened here. That
  // always succeeds, even at the limit.
  if (place.isLock) return std::erase(locks, position), true;
  if (static_cast<int32>(locks.size()) >= Rolled(link).canLock) return false;
  locks.push_back(position);
  return true;
}

void EquipBagInfo::OnClickResharpen() {
  if (IsSoonAfter(rolledAt_)) return;  // it would throw away what nobody has seen yet
  RuneBagInfo::equipBagInfo = this;    // the answer is shown here
  const int32 link = checkRuneLink;
  if (!mControl->btnRandomCost->CanPay()) return Refuse("uiComposeLackMaterial");
  // Runes must come out of the link before it can be rolled. Agreeing only removes them; the
  // player has to press again to roll.
  if (std::ranges::any_of(Link(link), [](auto& place) { return place.runeid() > 0; })) {
    SoundManager::PlayUISound(NoClick);
    return GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "RunePosRandom_TipPosRandomUnEquipRune",
                                                 PopDlgStyle::PS_YESNO, On<&EquipBagInfo::UnEquipRuneAll>(this));
  }
  SoundManager::PlayUISound(RuneDigAndResharpen);
  // The locked positions go with the request. The places here are not changed by sending it.
  CClientSendMessage::SendRunePosRandomReq(mItemInfo->eInfo->item_info().id(), link, Rolled(link).locks);
}

void EquipBagInfo::UnEquipRuneAll() {
  const int32 link = checkRuneLink;
  // One request for each place that holds a rune, with rune id 0 since nothing is put in its
  // place.
  for (auto& place : Link(link))
    if (place.runeid() > 0)
      CClientSendMessage::SendRuneReplaceReq(mItemInfo->eInfo->item_info().id(), link, place.runepos(), 0,
                                             Proto::CS::RRT_UnEquip);
}

void EquipBagInfo::CloseRunePosRandom() {
  SoundManager::PlayUISound(BtnBack);
  HideRunePosRandom();
}
// Closes without a sound, for when another window takes over or the panel is disabled.
void EquipBagInfo::HideRunePosRandom() {
  Show(mControl->RunePosRandom, false);
  isRunePosRandomPanel = false;
}

// ---- One of its buttons

void ItemBtnRandomRunePos::Awake() { BindClick(object, On<&ItemBtnRandomRunePos::OnBtnClick>(this)); }

void ItemBtnRandomRunePos::RefreshUI(Shared<RunePosInfo> place, Handle<EquipBagInfo> panel, bool showEffect) {
  runePosInfo = place;
  equipBagInfo = panel;
  // Rune id 0 makes an open place show its type even if it holds a rune, because the type is what
  // rolling changes. There is no label, and with id 0 the branch for runes is not reached.
  EquipBagInfo::SetRuneIcon(place->isunlock(), 0, icon, place->postype(), nullptr);
  // A locked place keeps its type through a roll, so it has nothing to celebrate.
  if (!showEffect || isLock) return;
  if (effectRandom) {
    StartRoutine(PlayEffect());
    return;
  }
  // Loaded the first time it is needed; later rolls replay the same object.
  AttachAsset("arts/effect/$2d_prefeb/$UI_EquipBag/UI_EquipBag_StrengSuccess_eff.prefab", object,
              [self = Handle<ItemBtnRandomRunePos>(this)](Handle<SceneObject> effect) {
                self->effectRandom = effect;
                self->StartRoutine(self->PlayEffect());
              });
}

Routine ItemBtnRandomRunePos::PlayEffect() {
  // Switching it off and on again starts it from the beginning. effectRandom must be set before
  // this runs.
  effectRandom->SetActive(false);
  AWAIT(Seconds(0.2f));
  effectRandom->SetActive(true);
}

void ItemBtnRandomRunePos::OnBtnClick() {
  if (!runePosInfo->isunlock()) return SoundManager::PlayUISound(NoClick);
  // LockRunePos reads the old isLock, so the flag is turned only after it has agreed. When it
  // refuses, both stay as they were.
  if (equipBagInfo->LockRunePos(*this)) {
    SoundManager::PlayUISound(BtnNormalClick);
    isLock = !isLock;
    Show(lockSp, isLock);
  } else {
    Refuse("uiRune_TipNoLockPos");
  }
  // Done even after a refusal, since the click also chooses this link. It comes after the lock, so
  // that the price counts it.
  equipBagInfo->ChangeRuneLink(runePosInfo->runelink());
}
