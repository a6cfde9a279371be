/*
 * Shows one of three recommended builds, counts how much of it the player owns and lets him claim
 * rewards for that count. OnLoadSuccess fetches the rows, and RefreshUI picks one and remembers it
 * in curorder. ShowProgress then sets rewardProgress to 0, lets the sections for skills, equipment
 * and weapons add to it, and has ShowReward turn the sum into the next claim. A claim is sent with
 * curorder and rewardProgress, and its answer shows the rewards and draws the build again.
 */
#include "features/guide/RecCollocateScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_equip_recommend.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/Icons.h"
#include "engine/physics/Collider.h"
#include "features/guide/RecCollocateControl.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/skills/SkillDetailArea.h"
#include "features/skills/SkillLinkSoulCoreItem.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCorePreviewScreen.h"
#include "features/soulcores/bag/SoulCoreBagInfo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "net/send/Equips.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/MainButton.h"

using enum RCSoulOrEquipState;

// Reads a list from a table cell: "12,7" gives 12 and 7, in that order.
static std::vector<int32> Numbers(const std::string& text) {
  std::vector<int32> numbers;
  for (auto& part : Split(text, ',')) numbers.push_back(Ex::ParseInt(part));
  return numbers;
}
// White leaves a picture as it is; 0.4 in each channel darkens it to mark what the player lacks.
static Color Tint(bool isLit) { return isLit ? Color::white : Color(0.4f, 0.4f, 0.4f); }

// ---- Its cells

void RCSkillItem::Refresh(int32 id, int32 roleid, int32 job, bool onBody) {
  // Taken before the row is looked up; without a row the cell keeps its former look.
  dataid = id;
  auto leaf = DataManager::Instance()->GetSkillLeafById(id, roleid, job);
  if (!leaf) return;
  auto& picture = IconRes(*leaf);
  const Color tint = Tint(onBody);
  // The callback holds its own copies of the handle and the tint, so it doesn't depend on the
  // cell's later state.
  CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + picture.atlas + ".prefab", picture.sprite, icon,
                         [icon = icon, tint] { icon->color = tint; });  // a picture comes in its own colours
  BindClick(btn, On<&RCSkillItem::OnClick>(this));
  SetTxt(nameLb, GetUIText(leaf->name()));
  spZhong->color = spBg->color = tint;
}
void RCSkillItem::OnClick(Handle<SceneObject>) {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  // The id is copied now, since the details load later and the cell may have been given another
  // skill by then.
  GameUIRoots::Open<SkillDetailArea>({.loaded = [id = dataid](Handle<ScreenBase> screen) {
    screen.As<SkillDetailArea>()->Refresh(id, 0, true, 0, false);
  }});
}

void RCSoulitem::Refresh(int32 id, RCSoulOrEquipState state) {
  sData = DataManager::Instance()->GetSoulcoreInfo(id);
  if (!sData) return;
  SoulCoreBagItem::SetSoulCoreIcon(spSoulCoreIcon, sData->icon_res());
  spQualityBg->spriteName = SkillLinkSoulCoreItem::FrameOf(sData->quality());
  line->spriteName = SkillLinkSoulCoreItem::LineOf(sData->quality());
  BindClick(spQualityBg, On<&RCSoulitem::OnClick>(this));
  Show(isEquip, state == RCSoulOrEquipState::isEquip);
  // Owned is enough for full colour; being worn only adds the mark above.
  spSoulCoreIcon->color = spQualityBg->color = Tint(state != notHave);
}
void RCSoulitem::OnClick(Handle<SceneObject>) {
  SoundManager::PlayUISound(UISoundID::RCClickSoul);
  Shared<SoulCoreItemVo> core;  // the best of his own
  // Among cores of the same row the highest Lv wins, and the first found stays when two are equal.
  for (auto& [id, own] : Store()->SoulCoreBagitems())
    if (own->sData == sData && (!core || own->sInfo->Lv > core->sInfo->Lv)) core = own;
  // He owns none: a preview made from the row stands in, so that the details can open all the
  // same.
  if (!core) {
    core = MakeShared<SoulCoreItemVo>();
    core->sData = sData;
    core->sInfo = SoulCorePreviewScreen::GetPreviwSoulCoreInfo(sData);
  }
  details_.OpenSoulcore(this, core);
}

// Gives a copied piece its two marks: the tag for what is worn, and the handbook state, which is
// true for owned pieces whether worn or not.
static void Mark(Handle<ItemShowCompent> piece, RCSoulOrEquipState state) {
  piece->ShowEquipTag(state == RCSoulOrEquipState::isEquip);
  piece->SetHandbookState(state != notHave);
}

void CenterWeaponItem::Refresh(int32 dataid, const std::string& hurtType, RCSoulOrEquipState state) {
  if (auto row = DataManager::Instance()->GetEquipInfo(dataid, Store()->RoleJobId(), Store()->DifficultyMode()))
    SetTxt(name_, GetUIText(row->name()));
  SetTxt(lbHurtType, hurtType);
  // Refresh adds a new copy each time, so the former one has to go first.
  TransformExtension::DestroyAllChild(equipParent);
  Mark(ItemShowCompent::CopyItemShowCompent(dataid, 1, equipParent), state);
}

// ---- The screen

void RecCollocateScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(UIMsg::RCGetRewardRes, On<&RecCollocateScreen::OnMsgRCGetRewardRes>(this));
  Listen(UIMsg::Refresh_Currency, On<&RecCollocateScreen::FollowOwned>(this));
  // Forced, because the order stays the same and RefreshUI would otherwise stop after the red
  // points.
  Listen(DayMsg::NewDay, {this, [this] { RefreshUI(curorder, true); }});
  TittleBar::ShowTittleNew(true, On<&RecCollocateScreen::GoBack>(this), GetUIText("uiRC_TipRC"), 1000, 3, false,
                           {TittleConType{1}, TittleConType{2}, TittleConType{3}});
  // Orders run from 1 to 3 while the lists of widgets start at 0, hence i = order - 1.
  for (int32 order = 1; order <= 3; order++) {
    const auto i = static_cast<size_t>(order - 1);
    BindClick(control->btns.at(i), {this, [this, order] {
                                      Click();
                                      // Not forced: a click on the build already open only brings
                                      // the red points up to date.
                                      RefreshUI(order, false);
                                    }});
    auto row = DataManager::Instance()->GetEquipRecommendByOrder(Store()->RoleJobId(), Store()->JobSkillType(), order);
    // Stored by order, so entry 0 stays empty. While curorder is still 0, FollowOwned finds no row
    // there and does nothing.
    EquipRecommendS[i + 1] = row;
    if (!row) continue;
    for (auto& label : {control->btnNames.at(i), control->btnNameDis.at(i)})
      SetTxt(label, GetUIText(row->build_name()));
    for (auto& label : {control->btnNameAssistants.at(i), control->btnNameAssistantDis.at(i)})
      SetTxt(label, GetUIText(row->build_subtitle()));
  }
  // Needs no force, since curorder is 0 until now and differs from 1.
  RefreshUI(1, false);
}

void RecCollocateScreen::ShowRedPoints() {
  auto red = RedPointManager::Instance();
  const bool on[] = {red->RcConfig_1RedPoint, red->RcConfig_2RedPoint, red->RcConfig_3RedPoint};
  // Stops at the shorter of the two lists, so a layout with fewer points is never read past its
  // end.
  for (size_t i = 0; i < std::min(std::size(on), control->configRedPoints.size()); i++)
    Show(control->configRedPoints[i], on[i]);
}

void RecCollocateScreen::RefreshUI(int32 order, bool MustRefresh) {
  // Before the early return, so that the points follow even when the build doesn't change.
  ShowRedPoints();
  if (order == curorder && !MustRefresh) return;
  curorder = order;
  for (size_t i = 0; i < control->btns.size(); i++) MarkOpen(control->btns[i], static_cast<int32>(i) + 1 == order);
  // Without a row the button is still marked as open, but the rest of the page keeps what it
  // showed.
  auto row = EquipRecommendS.at(static_cast<size_t>(order));
  if (!row) return;
  ShowProgress(*row);
  SetTxt(control->desTitle, GetUIText(row->build_name()));
  SetTxt(control->desCon, GetUIText(row->build_desc()));
  if (control->scrollBar) control->scrollBar->SetValue(0);
  ShowMovie(*row);
}

// Counts the build anew. The order matters: the three sections in the middle add to
// rewardProgress, so it must be 0 before them and is complete only when ShowReward reads it. With
// 5 points from skills and cores, 2 from equipment and 1 for the weapon, ShowReward starts from 8.
void RecCollocateScreen::ShowProgress(const Data::EquipRecommend& row) {
  // What FollowOwned compares with later; taken here so that each count of the build also renews
  // it.
  owned = Store()->RoleBagEquips.size() + Store()->SoulCoreBagitems().size();
  rewardProgress = 0;
  ShowSkills(row);
  ShowEquips(row);
  ShowWeapons(row);
  ShowReward(row);
}

// The shop above may have sold what a build lacks.
void RecCollocateScreen::FollowOwned() {
  auto row = EquipRecommendS.at(static_cast<size_t>(curorder));
  // Currency changes often without a purchase of this kind. Only another number of pieces and
  // cores rebuilds the lists.
  if (row && owned != Store()->RoleBagEquips.size() + Store()->SoulCoreBagitems().size()) ShowProgress(*row);
}

void RecCollocateScreen::ShowSkills(const Data::EquipRecommend& row) {
  auto store = Store();
  // The two lists are parallel: entry i of the cores belongs to entry i of the skills.
  const auto skills = Numbers(row.recommend1_skill()), cores = Numbers(row.recommend1_soulcore());
  // If the lengths differ, no pair can be trusted to match: the slots stay untouched and this
  // section adds 0.
  const bool isRight = skills.size() == cores.size();
  if (!isRight) Console::Error("The table of recommended builds is wrong");
  int32 count = 0;
  auto& slots = control->rCSkillSoulItems;
  for (size_t i = 0; isRight && i < slots.size(); i++) {
    // Slots beyond the build's skills are hidden, as a former build may have filled them.
    Show(slots[i], i < skills.size());
    if (i >= skills.size()) continue;
    const bool onBody = store->GetSkillisEquipByLeafid(skills[i]);
    slots[i]->skillItem->Refresh(skills[i], store->RoleJobId(), store->JobSkillType(), onBody);
    const int32 core = cores[i];
    // Only an id that ends in 0 has such a variant, and it is the next id: 1200 also accepts 1201,
    // but 1203 accepts nothing except itself.
    const bool hasOther = core % 10 == 0 && store->IsHaveSoulCore(core + 1);  // a variant will do
    const bool isOwned = hasOther || store->IsHaveSoulCore(core);
    // Looks on the skills for the core that was found: the variant if he has it, else the listed
    // one.
    const bool isUsed = isOwned && store->IsSoulCoresOnSkillsByDataid(hasOther ? core + 1 : core);
    slots[i]->soulitem->Refresh(core, isUsed ? RCSoulOrEquipState::isEquip : isOwned ? isHave : notHave);
    // Each bool counts as 0 or 1, so a slot gives up to 2 points: one for the skill on the hero,
    // one for owning the core.
    count += onBody + isOwned;
  }
  rewardProgress += count;
  control->skillGrid->Reposition();
  // Two points for each skill make the total: six skills show a count out of 12.
  SetTxt(control->lbSkill, GetUIText("uiRC_lbCoreSkill", {std::to_string(count), std::to_string(skills.size() * 2)}));
}

void RecCollocateScreen::ShowEquips(const Data::EquipRecommend& row) {
  const auto pieces =
      DataManager::Instance()->GetAllEquipListBySuitID(Ex::ParseInt(row.recommend1_suit()), Store()->RoleJobId());
  // The pieces are copied anew each time, so those of the former build are removed first.
  TransformExtension::DestroyAllChild(control->equipGrid->object);
  int32 count = 0;
  for (auto& piece : pieces) {
    // Worn is asked first, since it outranks owned; a piece that is neither counts as missing.
    const auto state = Store()->IsEquipOnBodyByDataid(piece->id())        ? RCSoulOrEquipState::isEquip
                       : !Store()->GetItemVoByDataId(piece->id()).empty() ? isHave
                                                                          : notHave;
    Mark(ItemShowCompent::CopyItemShowCompent(piece->id(), 1, control->equipGrid->object), state);
    // Worn and merely owned pieces count alike, one point each.
    count += state != notHave;
  }
  rewardProgress += count;
  control->equipGrid->RepositionLater();
  SetTxt(control->lbEquip, GetUIText("uiRC_lbCoreEquip", {std::to_string(count), std::to_string(pieces.size())}));
}

void RecCollocateScreen::ShowWeapons(const Data::EquipRecommend& row) {
  auto store = Store();
  const int32 element = row.recommend1_weapon_element();
  BindClick(control->xialaBtn, On<&RecCollocateScreen::OnClickXiala>(this));
  // Set before the loop below, which reads this text back for every weapon cell.
  SetTxt(control->lbHurtType, GetUIText("EntryDesc050", {GetUIText(DataManager::dicAttributeToDes.Or(element))}));
  TransformExtension::DestroyAllChild(control->gridWeapon->object);
  const auto weapons = Numbers(row.recommend1_weapon());
  // The first listed weapon that he owns with the right element; 0 means that none has been found.
  int32 shown = 0;
  for (int32 weapon : weapons) {
    auto state = notHave;
    // Owning the weapon isn't enough: one of his copies must carry the element that the build asks
    // for.
    if (store->IsHaveAttribute(store->GetItemVoByDataId(weapon), element)) {
      if (shown == 0) shown = weapon;
      auto worn = store->IsEquipOnBodyByDataid(weapon);
      // The worn copy must have the element itself. If he wears one without it and has another
      // with it in the bag, the state is isHave.
      state = worn && store->IsHaveAttribute(worn->eInfo, element) ? RCSoulOrEquipState::isEquip : isHave;
    }
    AddChild(control->gridWeapon->object, control->centerWeaponItem)
        ->Refresh(weapon, control->lbHurtType->Text(), state);
  }
  const bool isReached = shown != 0;
  // With none owned, the first of the list is shown as the goal, so the row must name at least one
  // weapon.
  const int32 icon = isReached ? shown : weapons[0];
  // The large icon is made once and then only given another item, unlike the cells of the list.
  if (isc)
    isc->SetItemIcon(icon, 1, control->equipParent);
  else
    isc = ItemShowCompent::CopyItemShowCompent(icon, 1, control->equipParent);
  isc->SetHandbookState(isReached);
  // One point at most, however many of the weapons he owns.
  rewardProgress += isReached;
  SetTxt(control->lbWeapon, GetUIText("uiRC_lbCoreWeapon", {isReached ? "1" : "0", "1"}));
  Show(control->centerWeaponItem, false);
  control->gridWeapon->RepositionLater();
}

void RecCollocateScreen::ShowMovie(const Data::EquipRecommend& row) {
  bigMovie = false;
  if (auto player = control->phoneMovie; player && !row.skill_movie().empty()) {
    const std::string file = "Movie/" + row.skill_movie() + ".mp4";
    // Loads only another film, or one that isn't ready or has failed. Coming back to the same film
    // just plays it.
    if (player->fileName != file || player->State() == VideoState::NotReady || player->State() == VideoState::Error)
      player->Load(file);
    player->Play();
  }
  // Both the picture and the backdrop toggle the size, so a touch beside the enlarged film shrinks
  // it again.
  BindClick(control->move, On<&RecCollocateScreen::OnClickMovie>(this));
  BindClick(control->moveBg, On<&RecCollocateScreen::OnClickMovie>(this));
}

// Steps are claimed one after the other: "progress,item$count;..."
void RecCollocateScreen::ShowReward(const Data::EquipRecommend& row) {
  // Take steps at 3, 6 and 10 and a progress of 7. With 3 claimed, step 6 can be claimed and the
  // text says 6 of 6. With 3 and 6 claimed, step 10 is still out of reach and it says 7 of 10.
  const auto steps = Split(row.reward(), ';');
  auto needed = [](const std::string& step) { return Ex::ParseInt(Split(step, ',')[0]); };
  // Points beyond the last step don't show: 12 becomes 10 when the last step asks for 10.
  rewardProgress = std::min(rewardProgress, needed(steps.back()));
  rewardNextProgress = needed(steps.back());  // when all have been claimed
  canAward = false;
  bool isOpen = false;
  for (auto& step : steps) {
    const int32 progress = needed(step);
    // A value stored under the tag of this build and step means that it has been claimed.
    if (!Store()->GetSignStrValue(NetDataMgr::RewardTag(row.order(), progress)).empty()) {
      // The box is open only once the last step is claimed, and while the progress still reaches
      // it.
      isOpen = &step == &steps.back() && rewardProgress >= progress;
      continue;
    }
    canAward = rewardProgress >= progress;
    // Lowered to the step itself, because this number is what OnClickReward sends and what the
    // answer looks the rewards up with.
    if (canAward) rewardProgress = progress;
    rewardNextProgress = progress;
    // Only the first unclaimed step counts, even if the progress would reach later ones too.
    break;
  }
  Show(control->redPoin, canAward);
  control->awardSp->spriteName = isOpen ? "Daily_Act_box3OP" : "Daily_Act_box3CL";
  SetTxt(control->awardPro,
         GetUIText("uiRC_lbFinishProgress", {std::to_string(rewardProgress), std::to_string(rewardNextProgress)}));
  BindClick(control->awardSp, On<&RecCollocateScreen::OnClickReward>(this));
}
void RecCollocateScreen::OnClickReward(Handle<SceneObject>) {
  // rewardProgress names a step only while canAward is set; otherwise it is a plain count, so
  // nothing is sent.
  if (canAward) CClientSendMessage::SendGetAwardReq(curorder, rewardProgress);
}
void RecCollocateScreen::OnMsgRCGetRewardRes() {
  auto row = EquipRecommendS.at(static_cast<size_t>(curorder));
  // Must come before RefreshUI, which counts rewardProgress anew and moves on to the next step.
  Store()->GetRewardShow(DataManager::Instance()->GetRCRewards(row, rewardProgress));
  // Forced, as the build is the same but its next step and red point have changed.
  RefreshUI(curorder, true);
}

void RecCollocateScreen::OnClickMovie(Handle<SceneObject>) {
  SoundManager::PlayUISound(UISoundID::RCClickMovie);
  bigMovie = !bigMovie;
  Show(control->moveBg, bigMovie);
  // The enlarged film takes the place of the list on the right, which returns when the film
  // shrinks.
  Show(control->RightAreaSV, !bigMovie);
  const Vector3 place = bigMovie ? Vector3() : Vector3(371.3f, 30, 0);
  control->move->depth = bigMovie ? 201 : 2;
  control->move->SetWidth(bigMovie ? 1000 : 568);
  control->move->object->localPosition = place;
  // The frame stays one depth above the film and a little wider, in both sizes: 202 over 201 and
  // 1010 around 1000.
  control->moveBg_kuang->depth = bigMovie ? 202 : 3;
  control->moveBg_kuang->SetWidth(bigMovie ? 1010 : 575);
  control->moveBg_kuang->object->localPosition = place;
  // After SetWidth, so that the touch area has the size now on show.
  if (auto box = control->move->Get<BoxCollider>())
    box->size = {static_cast<float>(control->move->Width()), static_cast<float>(control->move->Height()), 0};
}

// While the list is open, a touch anywhere closes it.
void RecCollocateScreen::OnClickXiala(Handle<SceneObject>) {
  SoundManager::PlayUISound(UISoundID::RCOpenDisWeapon);
  Xiala = !Xiala;
  Show(control->gridWeapon, Xiala);
  // The arrow turns within 0.2 s to 0 degrees for an open list and to 180 for a closed one.
  RotationTween::Begin(control->xialaBtn, 0.2f, {0, 0, Xiala ? 0.0f : 180.0f});
  if (Xiala)
    control->xialaBtn->GetOrAdd<LeadsBack>();  // Esc closes the list alone
  else
    Destroy(control->xialaBtn->Get<LeadsBack>());
  auto box = control->xialaBtn->Get<BoxCollider>();
  if (!box) return;
  box->center = {150, 0, 0};
  // The button's own box grows to 3000 by 3000 while the list is open, which is how a touch
  // elsewhere reaches this method; closed, it covers 340 by 93 again.
  box->size = Xiala ? Vector3(3000, 3000, 0) : Vector3(340, 93, 0);
}

SCREEN(RecCollocateScreen);
