// What a player can do with a piece.
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/EquipPlaces.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "features/forge/RoleBagWashInfo.h"
#include "features/forge/RuneBagInfo.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/StrengthStPanel.h"
#include "features/items/equips/EquipBagInfo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/quests/DailyTaskManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Equips.h"
#include "net/store/Owned.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using enum UISoundID;

// Wires up the buttons of an equipment panel and carries out what the player chooses for the piece
// in mItemInfo. Awake binds the clicks, and ShowButtons works out what is offered and stores
// isStrengLvMax, which the strengthening click reads later. The handlers check their conditions,
// then send a request or open another window. A window gets the piece through shared statics such
// as AppGlobal::roleBagItemVo and the fields of RuneBagInfo, so these are written before it opens.
// EquipBagScreen is looked up at each use and skipped when it is absent.
class StrengthenScreen;

void EquipBagInfo::Awake() {
  // A control that was set beforehand is kept. It has to be there before anything else, as the
  // lines below reach through it.
  if (!mControl) mControl = Get<EquipInfoControl>();
  auto& c = *mControl;
  c.lbFightTitle->SetText(GetUIText("uiEquipCombatPower"));
  c.lbRequireTitle->SetText(GetUIText("uiEquipRequiredLevel"));
  BindClick(c.btnInfoCloseMask, On<&EquipBagInfo::OnClickClose>(this));
  BindClick(c.btnBattleLevel, On<&EquipBagInfo::ShowFightDesc>(this));
  // Wearing and taking off share one handler, which decides by IsEquipWearInbody and not by the
  // button that was pressed.
  BindClick(c.btnWear, On<&EquipBagInfo::OnClickEquip>(this));
  BindClick(c.btnTakeOff, On<&EquipBagInfo::OnClickEquip>(this));
  BindClick(c.tgProtect, On<&EquipBagInfo::OnClickEquipProtect>(this));
  BindClick(c.btnEquipResolve, On<&EquipBagInfo::OnClickEquipResolve>(this));
  BindClick(c.btnRune, On<&EquipBagInfo::OnClickRune>(this));
  BindClick(c.lbRuneTip, On<&EquipBagInfo::OnClickRune>(this));
  BindClick(c.btnResharpen, On<&EquipBagInfo::OnClickEquipResharpen>(this));
  BindClick(c.btnRefine, On<&EquipBagInfo::OnClickEquipRefine>(this));
  BindClick(c.btnStrengthen, On<&EquipBagInfo::OnClickEquipStrengthen>(this));
  BindClick(c.btnDescription, On<&EquipBagInfo::OnClickEquipDescription>(this));
  BindClick(c.equipDescriptionPanel->closeBtn, On<&EquipBagInfo::CloseDescriptionPanel>(this));
  BindClick(c.btnRandomCost, On<&EquipBagInfo::OnClickResharpen>(this));
  BindClick(c.btnRandomClose, On<&EquipBagInfo::CloseRunePosRandom>(this));
  BindClick(c.link1, {this, [this] { ChangeRuneLink(1); }});
  BindClick(c.link2, {this, [this] { ChangeRuneLink(2); }});
  // This can arrive while no piece is shown, so CheckRedPoint has to cope with an empty mItemInfo.
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&EquipBagInfo::CheckRedPoint>(this));
  for (auto& hidden : {c.RunePosRandom, c.equipDescriptionPanel->object, c.entryEffect, c.spCompareCopy->object})
    Show(hidden, false);
}
void EquipBagInfo::OnEnable() { Show(mControl->battleLevelDesc, false); }
void EquipBagInfo::OnDisable() {
  // isRunePosRandomPanel is static and outlives this panel, so it is cleared here. It is left
  // alone when this panel's own window is not showing.
  if (mControl && mControl->RunePosRandom && mControl->RunePosRandom->ActiveSelf()) HideRunePosRandom();
}

static bool IsOpen(FunctionType function, const char* tip) {
  return ExFunctionOpen::CheckFunctionOpen(function, GetUIText(tip), true);
}
// Needs both eInfo and eData, and IsEquipWearInbody must already be right for this piece.
void EquipBagInfo::ShowButtons() {
  auto& c = *mControl;
  auto data = DataManager::Instance();
  auto store = Store();
  const auto& piece = *mItemInfo->eInfo;
  const auto& row = *mItemInfo->eData;
  const int32 strength = piece.equip_grow_info().streng_level();
  const bool hasRunes = store->GetRuneState(*mItemInfo);
  Show(c.btnEquipResolve, !IsEquipWearInbody);
  Show(c.btnRune, hasRunes && data->IsFunctionShow(FunctionType::Rune));
  Show(c.btnResharpen, hasRunes && data->IsFunctionShow(FunctionType::RuneResharpen));
  // The cost lookup serves as the condition: without a cost for this level and quality there is no
  // button.
  Show(c.btnRefine,
       data->GetEquipWashCost(row.equip_level(), row.quality()) && data->IsFunctionShow(FunctionType::WashEquip));
  // The present strength is part of the lookup, so the button also goes when the table has no cost
  // for that strength.
  Show(c.btnStrengthen, data->GetEquipStrengConsumeInfo(strength, row.equip_level(), row.wear_pos(), row.quality()) &&
                            data->IsFunctionShow(FunctionType::EquipStrength));
  // Without growth info the strength reads as 0, which would already count as the maximum if the
  // limit were 0; hence the first test.
  isStrengLvMax = piece.has_equip_grow_info() && strength >= store->GetStrengLvLimit();
  c.lbStrengthenBtn->SetText(GetUIText(isStrengLvMax ? "ECStrengIsMax" : "uiEquipBagInfo_lbStrengthenBtn"));
  ShowActions(true);
  Show(c.btnWear, !IsEquipWearInbody);
  Show(c.btnTakeOff, IsEquipWearInbody);
  CheckRedPoint();
}

void EquipBagInfo::ShowActions(bool show) {
  constexpr float kHeight = 90;  // of their rows
  auto& buttons = mControl->equipHandleBtnGrid->object;
  // Keeps the height from being added or taken twice when the state has not changed.
  if (buttons->ActiveSelf() == show) return;
  Show(buttons, show);
  auto& lines = mControl->scrollView->GetPanel()->clipRegion;
  // The lines grow downwards and their top edge stays. With w 300 and y 0, hiding the buttons
  // gives w 390 and y -45, so the top remains at 150.
  const float more = show ? -kHeight : kHeight;
  lines.w += more;
  lines.y -= more / 2;
  mControl->scrollView->ResetPosition();
}

void EquipBagInfo::CheckRedPoint() {
  if (!mItemInfo || !mItemInfo->eInfo) return;  // a blueprint has nothing to strengthen
  const auto id = static_cast<int32>(mItemInfo->eInfo->item_info().id());
  Show(mControl->strengthenRedPoint,
       RedPointManager::Instance()->EquipRedPointState().CheckPointOneTrue(id, EquipRedPoint::EquipStrengthen));
}

// ---- Wearing

void EquipBagInfo::OnClickEquip() {
  if (!mItemInfo) return;
  auto store = Store();
  const uint64 id = mItemInfo->eInfo->item_info().id();
  if (IsEquipWearInbody) {
    // What is taken off needs room in the bag, so a full one stops it before anything is sent.
    if (store->IsBagFull()) return Refuse("EcItemBagFull");
    SoundManager::PlayUISound(BtnTakeOf);
    store->TakeOfEquip(id);
  } else {
    const auto& row = *mItemInfo->eData;
    if (!IsOpen(OpensPlace(RoleEquipType{row.wear_pos()}), "UIUnlockTips_EquipCell")) return;
    const char* refusal = nullptr;
    // The allowance lowers the requirement: for level 60 with an allowance of 5, a role of level
    // 55 may wear it and one of 54 may not.
    if (store->RoleBaseInfo->level() < row.require_level() - store->EquipLessLevel())
      refusal = "EcRoleLevelNoEnough";
    else if (store->RoleBaseInfo->top_level() < mItemInfo->eInfo->top_level())
      refusal = "EcRoleTopLevelNoEnough";
    if (refusal) {
      SoundManager::PlayUISound(NoClick);
      return GameUIRoots::ShowDefDialog(GetUIText(refusal));
    }
    SoundManager::PlayUISound(BtnInlay);
    // Looked up by id before the request goes out, while the piece is still looked for among the
    // bag's items.
    AppGlobal::roleBagItemVo = store->GetRoleBagItemVoById(id, BagShowType::BagShowType_Item);
    store->PutOnEquip(id);
  }
  // Reached after either request. The refusals above return earlier, so the panel stays open for
  // them.
  if (auto screen = GameUIRoots::Get<EquipBagScreen>()) {
    screen->UpdateBag(false);
    screen->CloseEquipInfoPanel(true);
  }
}

void EquipBagInfo::OnClickEquipProtect() {
  SoundManager::PlayUISound(BtnNormalClick);
  // The toggle gives the new state. It is kept in the field, in the piece and in the request,
  // without waiting for an answer.
  isProtected = mControl->tgProtect->Value();
  mItemInfo->eInfo->set_is_protected(isProtected);
  CClientSendMessage::SendEquipProtect(mItemInfo->eInfo->item_info().id(), isProtected);
  TellOwned();  // the lists behind it mark what is protected
}

// ---- Breaking it down

void EquipBagInfo::OnClickEquipResolve() {
  constexpr int32 kPrecious = 3;
  // Tested before the quality, so a protected piece does not even get the question.
  if (isProtected) return Refuse("uiBagEquipResolveProtect");
  SoundManager::PlayUISound(BtnNormalClick);
  // Quality 2 is broken down at once, while quality 3 and above asks first.
  if (mItemInfo->eData->quality() < kPrecious) return DoFenJie();
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiPopDialogResolveThis", PopDlgStyle::PS_YESNO,
                                        On<&EquipBagInfo::DoFenJie>(this));
}

void EquipBagInfo::DoFenJie() {
  CClientSendMessage::SendEquipBrokeReq({mItemInfo->eInfo->item_info().id()});
  // Counted when the request is sent, not when it is answered.
  DailyTaskManager::Instance()->Record(DailyTaskType::FENJIE, 1, false);
  if (auto screen = GameUIRoots::Get<EquipBagScreen>()) screen->CloseEquipInfoPanel(true);
}

// ---- Making more of it

void EquipBagInfo::OnClickRune() {
  if (!IsOpen(FunctionType::Rune, "UIUnlockTips_Rune")) return;
  SoundManager::PlayUISound(BtnNormalClick);
  RuneBagInfo::equipBagInfo = this;
  // No place and no rune: the whole piece was chosen. RuneIconClick fills both, so they must be
  // emptied here or the last choice would linger.
  RuneBagInfo::runePosInfo = nullptr;
  RuneBagInfo::runeInfo = nullptr;
  RuneBagInfo::equipInfoVo = mItemInfo;
  RuneBagInfo::runeBagInfoType = RuneBagInfoType::equipRuneBtn;
  GameUIRoots::Open<RuneBagInfo>();
}

void EquipBagInfo::OnClickEquipResharpen() {
  if (!IsOpen(FunctionType::RuneResharpen, "UIUnlockTips_EquipResharpen")) return;
  SoundManager::PlayUISound(BtnNormalClick);
  CloseDescriptionPanel();
  // Builds the buttons afresh, and without the effect, since nothing has been rolled yet.
  RefreshRunePosRandom(true, false);
}

void EquipBagInfo::OnClickEquipRefine() {
  if (!IsOpen(FunctionType::WashEquip, "UIUnlockTips_EquipRefine")) return;
  // Refused here, so the window is not opened for a piece with no entry to refine.
  if (RoleBagWashInfo::GetNeedWashEntry(*mItemInfo).empty()) return Refuse("Tip_EquipNoWash");
  SoundManager::PlayUISound(BtnNormalClick);
  AppGlobal::roleBagItemVo = mItemInfo;  // the runes may have chosen something else
  GameUIRoots::Open<RoleBagWashInfo>();
  if (auto screen = GameUIRoots::Get<EquipBagScreen>()) screen->CloseEquipInfoPanel(false);
}

void EquipBagInfo::OnClickEquipStrengthen() {
  if (!IsOpen(FunctionType::EquipStrength, "UIUnlockTips_EquipStrengthen")) return;
  // The flag dates from the last ShowButtons, which therefore has to run again after the strength
  // changes.
  if (isStrengLvMax) return StrengthStPanel::TellLimit();
  SoundManager::PlayUISound(BtnNormalClick);
  AppGlobal::roleBagItemVo = mItemInfo;
  GameUIRoots::Open<StrengthenScreen>();
  if (auto screen = GameUIRoots::Get<EquipBagScreen>()) screen->CloseEquipInfoPanel(false);
}

// ---- Reading about it, one window at a time

void EquipBagInfo::OnClickEquipDescription() {
  SoundManager::PlayUISound(BtnNormalClick);
  HideRunePosRandom();
  mControl->btnDescription->Open(mControl->equipDescriptionPanel, *mItemInfo);
}
void EquipBagInfo::CloseDescriptionPanel() { mControl->btnDescription->Close(mControl->equipDescriptionPanel); }

void EquipBagInfo::ShowFightDesc() {
  SoundManager::PlayUISound(BtnBack);
  CloseDescriptionPanel();
  HideRunePosRandom();
  mControl->battleLevelDesc->Init(*mItemInfo->eInfo, mItemInfo->eData);
}

void EquipBagInfo::OnClickClose() {
  SoundManager::PlayUISound(BtnBack);
  // With no piece held, a late click on wearing or a currency message returns early.
  mItemInfo = nullptr;
  Show(mControl->battleLevelDesc, false);
  Show(mControl, false);
  // Called last, so whoever listens finds the panel already hidden and empty.
  close();
}
