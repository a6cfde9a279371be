/*
 * Shows one piece of equipment with its strengthening level, the chance and price of the next
 * level and the affixes tied to levels, and sends the request to strengthen it. UpdateItem decides
 * whether a next level can be had and what is lacking; the click and hold handlers only read those
 * two results, so it has to run before the button is of use. A click turns the button off, and the
 * next UpdateItem turns it on again. The small list items at the end share their choice through
 * AppGlobal::roleBagItemVo and ask the strengthening screen to redraw.
 */
#include "features/items/StrengthStPanel.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_role_vip.pb.h"
#include "data/data_streng_consum.pb.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Time.h"
#include "features/guide/RecommendScreen.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagItem.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/items/equips/StrengthenScreen.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Equips.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/MainButton.h"

using enum UISoundID;

// Hiding the cell instead of showing a zero lets a recipe with fewer than three materials leave
// its last cells unused.
void StrengthStPanel::CostUIUpdata(Handle<DropItemInfo> cell, int32 item, int32 count) {
  const bool isCost = item > 0 && count > 0;
  Show(cell, isCost);
  if (isCost) cell->InitItemWithNum(item, count, nullptr);
}

void StrengthStPanel::Fields(FieldList& f) {
  f("spWearIcon", spWearIcon)("LevelAttribute", LevelAttribute)("costList", costList, 3)("CostObj", CostObj);
  f("CostGrid", CostGrid)("btnStart", btnStart)("lbStrengthBtn", lbStrengthBtn)("lbStrengthSprite", lbStrengthSprite);
  f("ProbabilityObj", ProbabilityObj)("ProbabilityNum", ProbabilityNum)("ChangeProperty", ChangeProperty);
  f("stAttribute", stAttribute)("stLevelLb", stLevelLb)("redPoint", redPoint, Optional);
}

// Both events are needed: the click handles a single tap, while the press only follows whether the
// button is held, for Hold to repeat the click.
void StrengthStPanel::Start() {
  BindClick(btnStart, On<&StrengthStPanel::OnClickStartSt>(this));
  BindPress(btnStart, {this, [this](auto, bool on) { OnPressStartSt(on); }});
}

// ---- What there is to see

static int32 LevelOf(const RoleBagItemVo& piece) { return piece.eInfo->equip_grow_info().streng_level(); }

bool StrengthStPanel::IsWorn() const { return Store()->IsEquipWearInbody(bagItemVo->eInfo->item_info().id()); }

// The piece has to be stored first, as IsWorn and all the Show methods below read bagItemVo and
// not the parameter.
void StrengthStPanel::UpdateItem(Shared<RoleBagItemVo> itemVo) {
  bagItemVo = itemVo;
  auto data = DataManager::Instance();
  const auto& row = *itemVo->eData;
  const int32 level = LevelOf(*itemVo);
  spWearIcon->UpdateItemByVo(itemVo);
  Show(stLevelLb, level != 0);
  SetTxt(stLevelLb, level);
  auto rowOf = [&](int32 of) {
    return data->GetEquipStrengConsumeInfo(of, row.equip_level(), row.wear_pos(), row.quality());
  };
  const auto present = rowOf(level);
  Show(ChangeProperty, static_cast<bool>(present));
  if (!present) return;
  const int32 top = data->GetStrengMaxLeve(row.equip_level(), row.wear_pos(), row.quality());
  // At the top of the table no further row is asked for. A next row can also exist but lie over
  // the role's own limit: at level 10 with a limit of 10, row 11 is found, yet 11 > 10, so the
  // piece counts as finished for now.
  const auto next = level < top ? rowOf(level + 1) : nullptr;
  isStrengLvMax = !next || next->streng_level() > Store()->GetStrengLvLimit();
  Show(ProbabilityObj, !isStrengLvMax);
  Show(CostObj, !isStrengLvMax);
  Show(lbStrengthSprite, !isStrengLvMax);
  Show(lbStrengthBtn, isStrengLvMax);
  if (isStrengLvMax)
    ShowTop();
  else
    ShowNextLevel(*next);
  // notEnoughId is written by ShowNextLevel alone, so at the maximum it may still belong to an
  // earlier piece. That is why isStrengLvMax is tested before it here and in OnClickStartSt.
  MarkMain(*btnStart, !isStrengLvMax && notEnoughId == 0);
  if (IsWorn()) RedPointManager::Instance()->CheckEquipEquipStrengthen();
  Show(redPoint, !isStrengLvMax && notEnoughId == 0 && IsWorn());
  // The counterpart to OnClickStartSt, which turns the collider off while a request is under way.
  btnStart->Get<Collider>()->SetEnabled(true);
  ShowAttributes(*present);
  LevelAttribute->SetAttrValue(level, isStrengLvMax ? level : level + 1, "", false, static_cast<float>(top));
  ShowEntries();
}

void StrengthStPanel::ShowNextLevel(const Data::StrengConsum& next) {
  // The chance of the table and the extra chance that the piece has gathered are added as whole
  // percents: 60 and 5 give "65%".
  ProbabilityNum->SetText(
      std::to_string(next.probability() + bagItemVo->eInfo->equip_grow_info().extra_streng_probability()) + "%");
  const std::pair<int32, int32> costs[] = {{next.consum_id(), next.consum_count()},
                                           {next.consum2_id(), next.consum2_count()},
                                           {next.consum3_id(), next.consum3_count()}};
  // Sums by item, since two of the three slots may ask for the same one. With slots of 3 and 4 of
  // one item the role needs 7; checked slot by slot, a stock of 5 would seem enough.
  Map<int32, int32> sums;
  for (size_t i = 0; i < std::size(costs); i++) {
    auto [item, count] = costs[i];
    CostUIUpdata(costList[i], item, count);
    if (item > 0 && count > 0) sums[item] += count;
  }
  CostGrid->Reposition();
  notEnoughId = RecommendScreen::CheckConsumeEnough(sums);
}

void StrengthStPanel::ShowTop() {
  // Ends a hold that has just reached the maximum: Hold sees the flag at its next check and stops.
  ClickStartStPress = false;
  lbStrengthBtn->SetText(GetUIText("ECStrengIsMax"));
}

void StrengthStPanel::ShowAttributes(const Data::StrengConsum& row) {
  auto& stats = bagItemVo->eInfo->equip_spec_info().base_stats();
  if (stats.empty()) return;
  auto score = DataManager::Instance()->GetAttributeScoreInfo(stats[0].type());
  // Only the first base stat gains from strengthening. Its bonus is the score of the level divided
  // by the score of one point, rounded up: 25 at 10 a point gives 2.5, so 3 is shown.
  const int32 bonus = ToInt(std::ceil(static_cast<float>(row.streng_attribute_score()) / score->score()));
  const auto type = static_cast<Proto::CS::EquipWashType>(stats[0].type());
  const std::string text = GetUIText(Ex::GetAttributeName(type)) + "   +" + Ex::SetValToStringType(bonus, type);
  stAttribute->SetInfo(bonus == 0 ? "??????" : text, GetUIText("主"), Color::white, Color::white);
}

// "key|value", or a key alone.
static std::string AssignAttText(const std::string& text) {
  const auto parts = Split(text, '|');
  return parts.size() < 2 ? GetUIText(parts[0]) : GetUIText(parts[0], {parts[1]});
}

// The affixes that strengthening has brought, then those that are still to come.
void StrengthStPanel::ShowEntries() {
  constexpr Color kGrey{178 / 255.0f, 178 / 255.0f, 178 / 255.0f, 1};
  auto data = DataManager::Instance();
  const auto& row = *bagItemVo->eData;
  const int32 limit = Store()->GetStrengLvLimit();
  for (auto& line : std::exchange(stAttributesList, {})) DestroyNow(line->object);
  auto& own = bagItemVo->eInfo->equip_spec_info().strength_entry_info().entry_stats();
  // Steps of the table are matched with the piece's affixes by position: a step without an entry
  // or over the limit makes no line, and the number of lines made so far is the index into the
  // affixes. With steps at 5, 10 and 15 and two affixes owned, the first two lines show these and
  // the third is a grey "+15" with its text hidden.
  for (auto& step : data->GetStrengInfoList(row.equip_level(), row.wear_pos(), row.quality())) {
    if (step->entry_id() == 0 || step->streng_level() > limit) continue;
    auto line = AddChild(ChangeProperty->object, stAttribute);
    const auto i = static_cast<int32>(stAttributesList.size());
    if (i < own.size()) {
      auto entry = data->GetEntryById(own[i].entry_id());
      line->SetInfo(AssignAttText(data->GetAttText(MakeShared<Proto::Com::EntryAttr>(own[i]))),
                    "+" + std::to_string(own[i].strength_level()),
                    ToColor(EntryColorOf(entry ? entry->entry_quality() : 0)), Color::white);
    } else {
      line->SetInfo("??????", "+" + std::to_string(step->streng_level()), kGrey, kGrey);
    }
    stAttributesList.push_back(line);
  }
  ChangeProperty->Reposition();
}

void StrengthStPanel::PlayAttrChangeEff() { LevelAttribute->PlayAttrChangeEff(); }

// ---- The button

// With the last step open, no level raises it any more.
void StrengthStPanel::TellLimit() {
  const bool isLast = DataManager::Instance()->IsFunctionOpen(FunctionType::EquipStrength3);
  Refuse(isLast ? "ECStrengIsMax" : "uiTipsEquipStrengIsMax");
}

void StrengthStPanel::OnClickStartSt() {
  // Without this a held button would go on in Hold and repeat the same refusal every half second.
  if (isStrengLvMax || notEnoughId != 0) ClickStartStPress = false;
  if (isStrengLvMax) return TellLimit();
  if (notEnoughId != 0) {
    Refuse("uiComposeLackMaterial");
    return RecommendScreen::OpenRecommendScreenByItemId(notEnoughId);
  }
  SoundManager::PlayUISound(BtnNormalClick);
  btnStart->Get<Collider>()->SetEnabled(false);  // until there is a result
  StartStrength(false);
}

void StrengthStPanel::OnPressStartSt(bool pressed) {
  // Only the change from free to held starts a routine. A release just clears the flag, and the
  // routine ends by itself at its next check.
  const bool wasPressed = std::exchange(ClickStartStPress, pressed);
  if (!pressed || wasPressed) return;
  // After a quick release and new press the old routine may still be waiting and would find the
  // flag set again; two of them would then click in turn.
  StopRoutine(hold_);
  hold_ = StartRoutine(Hold());
}

// After a while the held button clicks by itself.
Routine StrengthStPanel::Hold() {
  constexpr float kLong = 1.7f;  // s
  for (float held = 0; held < kLong; held += Time::deltaTime) {
    if (!ClickStartStPress) co_return;
    AWAIT(NextFrame());
  }
  // The first click of its own comes about 2.2 s after the press, 1.7 s of holding and one pause
  // of 0.5 s. The flag is read again after the pause because the button may have been let go
  // meanwhile, and a turn is skipped while an answer is still awaited.
  while (ClickStartStPress) {
    AWAIT(Seconds(0.5f));
    const bool isAwaited = UINetWaitting::HasResponse(Proto::CS::CT_Equip, Proto::CS::CC_EquipStrengRes);
    if (ClickStartStPress && !isAwaited) OnClickStartSt();
  }
}

// The automatic request names no piece; the other one names the place and the number of the piece
// shown.
void StrengthStPanel::StartStrength(bool autoSt) {
  if (autoSt)
    CClientSendMessage::SendAutoStrength();
  else
    CClientSendMessage::SendEquipStReq(Proto::Com::EquipWearPos(bagItemVo->eData->wear_pos()),
                                       bagItemVo->eInfo->item_info().id());
  if (GameUIRoots::Get<EquipBagScreen>() && EquipBagItem::s_SelectBagItem)
    EquipBagItem::s_SelectBagItem->UpdateEquipItem();
}

void StrengthStPanel::StrengthAllPos() {
  auto data = DataManager::Instance();
  // A missing rank row is treated like a rank without the right: the role is told which level
  // opens it.
  if (auto rank = data->GetCurrentVipInfo(); rank && rank->auto_streng_equip()) return StartStrength(true);
  Tip("Vip等级{0}开放", {std::to_string(data->GetAutoStrengEquipOpenLv())});
}

// ---- A piece to choose from

void StrengBagItem::Fields(FieldList& f) {
  f("btnItem", btnItem)("spItem", spItem)("saQuality", saQuality)("spSelet", spSelet)("stNum", stNum);
}
void StrengBagItem::Start() { BindClick(btnItem, On<&StrengBagItem::OnBtnClick>(this)); }

void StrengBagItem::UpdateInfo(Shared<RoleBagItemVo> equip) {
  roleBagItemVo = equip;
  ItemShowCompent::UpdateItemIcon(equip->eData->id(), spItem, saQuality);
  stNum->SetText("+" + std::to_string(LevelOf(*equip)));
  ShowSelect();
}
void StrengBagItem::ShowSelect() { Show(spSelet, AppGlobal::roleBagItemVo == roleBagItemVo); }

void StrengBagItem::OnBtnClick() {
  SoundManager::PlayUISound(BtnNormalClick);
  // Stored before the screen is told, because ShowSelect compares each item with this shared
  // choice.
  AppGlobal::roleBagItemVo = roleBagItemVo;
  if (auto screen = GameUIRoots::Get<StrengthenScreen>()) screen->UpdateCurrentPanelInfo();
}
