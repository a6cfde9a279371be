/*
 * Lets the hero open the trial's store by walking up to its tree. Update compares his nearness
 * with the remembered state and acts only when it changes: coming near announces the area and
 * starts listening for Msg_StartInterac, and Leave undoes both. That message leads to ClickJHUI,
 * which opens the store screen or says why it can't. A door he stands at goes before the tree.
 */
#include "features/trial/TheTrialOfBraveTree.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/MsgConst.h"
#include "core/common/Geometry.h"
#include "data/Language.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveDoor.h"
#include "features/trial/TheTrialOfBraveTips.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

class TheTrialOfBraveStoreScreen;
using Bus = MessageDispatcher<MsgConst>;

void TheTrialOfBraveTree::OnEnable() {
  isVisable = true;
  Show(tips, true);
}
void TheTrialOfBraveTree::OnDisable() {
  isVisable = false;
  Show(tips, false);
  // Without this a hidden tree would go on listening; it also lets the hero enter afresh once the
  // tree is shown again.
  Leave();
}
void TheTrialOfBraveTree::OnDestroy() {
  // The mark hangs under the display's layout, not under the tree, so it has to be destroyed
  // separately.
  if (tips) Destroy(tips->object);
}

void TheTrialOfBraveTree::Leave() {
  _isInJHArea = false;
  Bus::SendMessage(MsgConst::Msg_ExitInteracArea, 0);
  Bus::RemoveListener(MsgConst::Msg_StartInterac, On<&TheTrialOfBraveTree::_msgStartInterac>(this));
}

// One of the doors is so close that the hero can be at both. Then he means the door.
static Handle<TheTrialOfBraveDoor> DoorWithHero() {
  for (auto& door : TTOBManager::Instance()->doors)
    if (door && door->HasHero()) return door;
  return nullptr;
}

void TheTrialOfBraveTree::Update() {
  auto hero = AppGlobal::m_MainPlayer;
  if (!hero || !hero->m_EntityGo) return;
  auto door = DoorWithHero();
  const bool isNear = TTOBManager::Instance()->areDoorsOpen && !door && !hero->roleInfo->IsDie &&
                      CommonUtil::IsInCameraViewField(object->Position()) &&
                      Vector3::Distance(object->Position(), hero->GetPos()) < showDistance;
  if (isNear == _isInJHArea) return;
  if (!isNear) {
    Leave();
    // Comes after Leave, whose exit message would otherwise follow the door's offer.
    if (door) door->Offer();
    return;
  }
  _isInJHArea = true;
  Bus::SendMessage(MsgConst::Msg_EnterInteracArea, 0);
  Bus::AddListener(MsgConst::Msg_StartInterac, On<&TheTrialOfBraveTree::_msgStartInterac>(this));
}

void TheTrialOfBraveTree::_msgStartInterac(const Message<MsgConst>&) {
  if (isVisable) ClickJHUI();
}

void TheTrialOfBraveTree::ClickJHUI() {
  // A missing store is named before the hero's death; nullptr means that nothing stands in the
  // way.
  const char* refusal = !Store()->TTOBShop                         ? "PushTipTTOBShopNoOpen"
                        : AppGlobal::m_MainPlayer->roleInfo->IsDie ? "PushTipTTOBShopIsDieNoOpen"
                                                                   : nullptr;
  SoundManager::PlayUISound(refusal ? UISoundID::NoClick : UISoundID::ShopInteract);
  if (refusal) return Tip(refusal);
  GameUIRoots::Open<TheTrialOfBraveStoreScreen>();
}
