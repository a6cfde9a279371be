/*
 * Shows one prize of a lottery in either of two forms, each with its own starting call. On a
 * turntable it is a flat cell with a frame, an icon and a count, whose contents are kept upright
 * as the table turns. On the ring it is a model on a stand with a board of words; the rewards are
 * read first, then model, stand and board arrive as separate loads. Each frame the ring cell adds
 * its own angle to that of the ring, to keep the board towards the viewer and to hide what is on
 * the far side.
 */
#include "features/activities/lotteries/LotteryItem.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/scene/Drop.h"
#include "com/com_item.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/SceneChores.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_SoulCoreSpine.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/physics/CharacterController.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/activities/lotteries/DiceLotteryPanel.h"
#include "features/items/ItemShowCompent.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/widgets/DragObject.h"

using Proto::CS::LotteryItemInfo;

static constexpr int32 kSpecial = 4;  // this quality and the next
static constexpr const char* kLayer = "UI3DObject";

// Gives the item id and the count of the first reward, or 0 and 0 if there is none.
static std::pair<int32, int32> FirstReward(const LotteryItemInfo& info) {
  return info.reward().empty() ? std::pair(0, 0) : std::pair(info.reward(0).key(), info.reward(0).value());
}

// ---- On the turntable

void LotteryItem::InitTL(Shared<LotteryItemInfo> prize, float zAngle) {
  info = prize;
  const int32 quality = info->quality();
  const bool isSpecial = quality >= kSpecial;
  const auto [id, count] = FirstReward(*info);
  // Three frames cover all qualities: one for 0, one for 1 and 2, one from 3 on. The icon
  // background changes only above 0, so a prize of quality 0 keeps the one it has.
  spQuality->spriteName = quality == 0   ? "pic_ZhuanPan_ZhuanPanpic6"
                          : quality >= 3 ? "pic_ZhuanPan_ZhuanPanpic4"
                                         : "pic_ZhuanPan_ZhuanPanpic5";
  if (quality > 0) spIconBg->spriteName = quality < 3 ? "pic_ZhuanPan_ZiSePinZhi" : "pic_ZhuanPan_HuangSePinZhi";
  Show(spSoulcore, false);
  Show(goNormalCountBg, !isSpecial);
  Show(goYellowCountBg, quality == kSpecial);
  Show(goRedCountBg, quality > kSpecial);
  itemIcon->SetItemIcon(id, count);
  itemIcon->BindClick();
  // ShowSoulCorePicture also replaces the sprite of the frame, so it has to run after the frame
  // was chosen above. It is called for special prizes only, and the icon disappears only if a
  // large picture was found.
  Show(itemIcon, !isSpecial || !ShowSoulCorePicture(id));
  if (isSpecial) BindClick(itemIcon->btnIcon, On<&LotteryItem::ShowSoulCorePreview>(this));
  BindClick(spQuality->object,
            isSpecial ? Action<Handle<SceneObject>>(On<&LotteryItem::ShowSoulCorePreview>(this)) : nullptr);
  UpdateRemainCount(*info);
  object->SetLocalEulerAngles({0, 0, -zAngle});
  UpdateDrawTime(false);
}

// Some soul cores have a large picture, which says more than their icon.
bool LotteryItem::ShowSoulCorePicture(int32 itemId) {
  auto item = DataManager::Instance()->GetItemInfo(itemId);
  // Returning false leaves the frame as it was, so the caller can fall back to the icon.
  if (!item || item->type() != Proto::Com::IT_SoulCore) return false;
  auto art = DataManager::Instance()->GetSoulCoreSpineInfo(item->effect_value());
  if (!art) return false;
  spQuality->spriteName = art->pic_name();
  return true;
}

void LotteryItem::ShowSoulCorePreview() { MessageDispatcher<UIMsg>::SendMessage(UIMsg::Item_Select, 0); }

void LotteryItem::UpdateRemainCount(const LotteryItemInfo& prize) {
  left_ = prize.count();
  ShowLeft();
}
void LotteryItem::RemainCountMinus() {
  // A negative number means endless and stays as it is. At 0 the count stops, and ShowLeft covers
  // the cell with the mask.
  if (left_ > 0) left_--;
  ShowLeft();
}
void LotteryItem::ShowLeft() {
  lbRemainCount->SetText(left_ < 0 ? "∞" : std::to_string(left_));
  Show(goMask, left_ == 0);
}
void LotteryItem::UpdateDrawTime(bool isShow) {
  // Each call with true adds one more hit in the same series, and false starts again from 0. A
  // reward of 10 that is hit three times reads "x30".
  drawCount = isShow ? drawCount + 1 : 0;
  lbDrawCount->SetText("x" + std::to_string(FirstReward(*info).second * drawCount));
  Show(lbDrawCount, isShow);
}

void LotteryItem::ShowDrawEff(Handle<SceneObject> goEff, bool isSpecial) {
  // The parent is set first, because the position and scale below are relative to it. A special
  // prize carries the effect on the cell itself, as its icon may be hidden behind the large
  // picture.
  goEff->SetParent(isSpecial ? object : itemIcon->object);
  goEff->localPosition = isSpecial ? Vector3(22, 154, 0) : Vector3(103.4f, -108.3f, 0);
  goEff->localScale = isSpecial ? Vector3::one : Vector3(0.85f, 0.85f, 0);
  if (isSpecial) goEff->localRotation = {};
  Show(goEff, true);
}

void LotteryItem::UpdateItemRotation(float turntableRotation) {
  // Cancels both rotations above the label. With the table at 30 and the cell at 315 the label
  // gets -345, and the sum is 0.
  const Vector3 upright{0, 0, -turntableRotation - object->LocalEulerAngles().z};
  itemIcon->object->SetLocalEulerAngles(upright);
  for (auto& label : {lbRemainCount, lbDrawCount}) label->object->SetLocalEulerAngles(upright);
  const bool isFrame = itemIcon->object->ActiveSelf();  // otherwise it is the picture itself
  spQuality->object->SetLocalEulerAngles(isFrame ? Vector3() : upright);
}

// ---- On the ring

void LotteryItem::Init(Shared<LotteryItemInfo> prize, float angleOffset) {
  diceInfo = prize;
  object->localScale = Vector3::one * 100;
  object->SetLocalEulerAngles({0, angleOffset, 0});
  // The rewards are read before the board is requested, because TakeIconBoard uses the name, the
  // count, the icon and the kind found here.
  LoadReward();
  // The stands are numbered from 1 to 5, so quality 0 takes the first and anything higher the
  // last.
  const std::string quality = std::to_string(std::clamp(diceInfo->quality(), 1, 5));
  AttachAsset("arts/effect/3d_prefeb/$common/DiceLotteryStand" + quality + "_eff.prefab", effParent,
              {this, [this](Handle<SceneObject> effect) { TakeQualityEffect(effect); }});
  AttachAsset("arts/effect/3d_prefeb/$common/DiceLotteryIconEff.prefab", diceParent,
              {this, [this](Handle<SceneObject> board) { TakeIconBoard(board); }});
}

void LotteryItem::LoadReward() {
  auto tables = DataManager::Instance();
  for (auto& reward : diceInfo->reward()) {
    // With several rewards the later ones overwrite the earlier, so the board names and opens a
    // single item.
    rewardId = reward.key();
    rewardCount = reward.value();
    if (ItemShowCompent::IsEquip(reward.key())) {
      LoadEquip(reward.key());
      continue;
    }
    auto item = tables->GetItemInfo(reward.key());
    if (!item) continue;
    // Ends the loop, since ShowFashion goes through all the rewards itself and dresses one figure
    // in them.
    if (item->type() == Proto::Com::IT_Fashion) return ShowFashion();
    rewardName = GetUIText(item->name());
    iconInfo = IconRes(*item);
    // Has to follow the line that sets iconInfo, because LoadSoulCore empties it again.
    if (item->type() == Proto::Com::IT_SoulCore) LoadSoulCore(item);
  }
}

void LotteryItem::LoadEquip(int32 id) {
  auto row = DataManager::Instance()->GetEquipInfo(id);
  if (!row) return;
  isEquip = true;
  rewardName = GetUIText(row->name());
  iconInfo = IconRes(*row);
  // The model is chosen by where the equipment is worn, so pieces for the same place look alike
  // here.
  AttachModel(Drop::ModelOf(row->wear_pos()), {}, {-90, -90, 0}, Vector3::one);
}

void LotteryItem::LoadSoulCore(Ptr<Data::Item> item) {
  isSoulCore = true;
  iconInfo = {};  // its figure stands there
  auto row = DataManager::Instance()->GetSoulcoreInfo(item->id());
  if (!row) return;
  const std::string id = std::to_string(row->id());
  AttachModel("arts/effect/$soulcore/$soulcore_" + id + "/soulcore_" + id + ".prefab", {}, {0, 180, 0},
              Vector3::one * 0.5f);
}

void LotteryItem::AttachModel(const std::string& path, Vector3 position, Vector3 rotation, Vector3 scale) {
  // The path and the placement are captured by value, as the load may end after this method has
  // returned.
  auto loaded = [=, this](Shared<ResLoadParams>, Handle<Object> asset) {
    if (!asset) return Console::Error("The prize has no model: " + path);
    goItemModel = AddChild(modelParent, asset.As<SceneObject>());
    goItemModel->localPosition = position;
    goItemModel->localScale = scale;
    goItemModel->SetLocalEulerAngles(rotation);
    Ex::SetModelLayer(goItemModel, kLayer);
    // LateUpdate turns the model only while isRotate is set, so a model that arrives on a resting
    // ring has to be turned here.
    FaceViewer();
  };
  ResourceManager::Instance()->LoadResource(path, ResLoadDelegate(this, loaded));
}

// A fashion is shown on a figure of the hero.
void LotteryItem::ShowFashion() {
  auto hero = AppGlobal::m_MainPlayer;
  if (goRole || !hero) return;
  auto tables = DataManager::Instance();
  std::vector<Ptr<Data::FashionInfo>> worn;
  // All rewards that have an item row are gathered, so that one figure wears the whole set.
  for (auto& reward : diceInfo->reward())
    if (auto item = tables->GetItemInfo(reward.key())) worn.push_back(tables->GetFashionDataByItem(item));
  // This delegate isn't tied to the component as the one in AttachModel is, so the handle must be
  // tested before a member is touched. The figure is used directly instead of being copied, and if
  // the cell is gone it has to be destroyed here.
  auto loaded = [this, self = Handle(this)](Shared<ResLoadParams>, Handle<Object> asset) {
    if (!self) return Destroy(asset);  // its page has closed
    goItemModel = asset.As<SceneObject>();
    if (!goItemModel) return Console::Error("The prize has no model");
    // Switched off before the figure is moved, so that the controller has no say in where it
    // stands.
    if (auto mover = goItemModel->Get<CharacterController>()) mover->SetEnabled(false);
    goItemModel->SetParent(modelParent);
    goItemModel->SetPosition({});
    goItemModel->localScale = Vector3::one;
    Show(goItemModel, true);
    Ex::SetModelLayer(goItemModel, kLayer);
  };
  auto store = Store();
  const int32 job = store->RoleJobId(), skillType = store->JobSkillType();
  hero->GetAvatarObject(ResLoadDelegate(loaded), job, skillType, {},
                        FashionInfoManager::GetMonsterLoadFashionInfo(worn, job, skillType));
}

void LotteryItem::TakeQualityEffect(Handle<SceneObject> effect) {
  auto hide = [&](const char* part) { Show(effect->FindBelow(part), false); };
  if (diceInfo->quality() == 4)
    for (const char* part : {"whitelight", "mid_light_02", "mid_light_01 ", "LiZi_ShangShen"}) hide(part);
  hide("GuangZhu_GuangYun");
  Ex::SetModelLayer(effect, kLayer);
}

void LotteryItem::TakeIconBoard(Handle<SceneObject> loaded) {
  static constexpr Color kBlue{0.37f, 0.61f, 1, 1}, kMagenta{1, 0.37f, 0.94f, 1};
  // Indexed by quality, which is clamped to 0 to 5 below: 4 gives magenta, 5 and above yellow.
  static constexpr Color kColors[] = {Color::white, Color::white, kBlue, kBlue, kMagenta, Color::yellow};
  board = loaded;
  board->localPosition = {0, -0.1f, 0};
  auto name = board->FindBelow("ChineseName")->Get<Label>();
  remainCount = board->FindBelow("RemainCount")->Get<Label>();
  name->SetText(rewardName + (rewardCount > 1 ? "×" + std::to_string(rewardCount) : ""));
  name->color = kColors[std::clamp(diceInfo->quality(), 0, 5)];
  auto plane = board->FindBelow("Plane")->Get<Sprite>();
  plane->spriteName = iconInfo.sprite;
  // A soul core has an empty icon, because its figure stands there, so nothing is loaded for it.
  if (!iconInfo.sprite.empty()) ItemShowCompent::SetItemIcon(plane, iconInfo);
  const auto kind = isEquip ? ItemShowType::ItemShowType_Equip : ItemShowType::ItemShowType_Item;
  BindClick(plane, {this, [this, kind] { details_.OpenDetails(this, kind, rewardId, 0); }});
  auto drag = plane->object->Add<DragObject>();  // the ring turns wherever it is taken
  // The handlers are copied, not looked up at each touch, so the panel must have set its own
  // before the board arrives.
  drag->DragPanel = diceLotteryPanel->dragPanel->DragPanel;
  drag->PressPanel = diceLotteryPanel->dragPanel->PressPanel;
  UpdateRemainCount();
}

void LotteryItem::UpdateRemainCount() {
  // The label exists only once the board is loaded. Calls before that do nothing, and
  // TakeIconBoard makes up for them at its end.
  if (!remainCount) return;
  const int32 left = diceInfo->count(), most = diceInfo->maxcount();
  // Shows how many are gone, not how many are left: with 3 of 10 left it reads "7/10".
  remainCount->SetText(left < 0 ? GetUIText("UIDiceLottery_Endless")
                                : std::to_string(most - left) + "/" + std::to_string(most));
}

void LotteryItem::FaceViewer() {
  // The yaw of the cell and that of the ring add up, and the model gets what is missing to 180.
  // With 90 and 40 it is turned by 50, so it faces the same way wherever its cell stands.
  const float yaw = object->LocalEulerAngles().y + diceLotteryPanel->itemListParent->LocalEulerAngles().y;
  modelParent->SetLocalEulerAngles({0, 180 - yaw, 0});
}

// Words can be read on the near half of the ring only, and only on a plate that doesn't turn with it.
void LotteryItem::LateUpdate() {
  if (isRotate) FaceViewer();
  if (!board) return;
  const float yaw = object->LocalEulerAngles().y + diceLotteryPanel->itemListParent->LocalEulerAngles().y;
  board->SetLocalEulerAngles({0, -yaw, 0});
  // The cosine takes radians, hence the division. A part is shown up to about 72 degrees to either
  // side of the front: at 60 the cosine is 0.5, at 90 it is 0.
  const bool isNear = std::cos(yaw / Maths::kDegrees) > 0.3f;
  for (auto& part : {board, modelParent, effParent}) Show(part, isNear);
}

void LotteryItem::StartRotate(float duration) {
  // Only equipment and soul cores are kept facing the viewer during a draw. Other prizes, such as
  // a dressed figure, turn along with the ring.
  if (isEquip || isSoulCore) StartRoutine(Rotate(duration));
}
Routine LotteryItem::Rotate(float duration) {
  isRotate = true;
  AWAIT(Seconds(duration));
  isRotate = false;
}

void LotteryItem::UpdateSelectEff(Handle<SceneObject> eff) {
  // The effect is loaded separately and may not have arrived when the ring stops.
  if (!eff) return;
  eff->SetParent(modelParent);
  eff->localPosition = {0, -0.15f, 0};
  // Init scales the cell by 100, and 0.01 brings the effect back to its own size.
  eff->localScale = Vector3::one * 0.01f;
  Show(eff, true);
}

void LotteryItem::Fields(FieldList& f) {
  // Every handle is optional, because the turntable and the ring each use only part of them.
  f("itemIcon", itemIcon, Optional)("lbRemainCount", lbRemainCount, Optional)("lbDrawCount", lbDrawCount, Optional);
  f("spQuality", spQuality, Optional)("spSoulcore", spSoulcore, Optional)("spIconBg", spIconBg, Optional);
  f("goMask", goMask, Optional)("goNormalCountBg", goNormalCountBg, Optional);
  f("goYellowCountBg", goYellowCountBg, Optional)("goRedCountBg", goRedCountBg, Optional);
  f("modelParent", modelParent, Optional)("effParent", effParent, Optional)("diceParent", diceParent, Optional);
  f("goRole", goRole, Optional);
}
