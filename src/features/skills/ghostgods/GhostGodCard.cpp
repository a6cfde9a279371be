/*
 * Shows one ghost god in its states: owned or lacking, chosen or not, in use or not. Either
 * Refresh sets the data first and then draws, since colour, marks and effect all depend on whether
 * InstanceInfo is there. Choosing goes through ShowSclectEff, which also tells the screen and
 * starts or ends the card's effect. Pictures and effects may arrive later, so their callbacks look
 * at the card's state at that time.
 */
#include "features/skills/ghostgods/GhostGodCard.h"

#include "com/com_ghost_god.pb.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_ghost_god_base.pb.h"
#include "features/skills/ghostgods/GhostGodControls.h"
#include "features/skills/ghostgods/GhostGodScreen.h"
#include "fx/EffectManager.h"
#include "fx/EffectPrefabCtrl.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

void GhostGodCard::Refresh(Shared<Proto::Com::GhoestGodBaseInfo> info, bool bShowEff) {
  InstanceInfo = info;
  TemplateInfo = DataManager::Instance()->GetGhostGodInfo(info->id());
  Draw("Lv." + std::to_string(info->level()));
  Show(mControl->SpUsingFlag, IsInUse());
  ShowSclectEff(bShowEff);
}

void GhostGodCard::Refresh(Ptr<Data::GhostGodBase> info) {
  InstanceInfo = nullptr;
  TemplateInfo = info;
  Draw("Lv.1");
  Show(mControl->SpUsingFlag, false);
  SetTxt(mControl->LbToActive, GetUIText("uiGhostUnlockTips"));
  ShowSclectEff(false);
}

void GhostGodCard::Draw(const std::string& level) {
  auto& c = *mControl;
  // White leaves the picture its own colours, black makes the dark shape of a ghost that the role
  // lacks.
  const Color color = InstanceInfo ? Color::white : Color::black;
  auto drawn = [this] {
    // A hidden card appears only once its picture is there, and the ring is then laid out with it.
    // One already active skips this, so a mere redraw does not disturb the ring.
    if (object->ActiveSelf()) return;
    object->SetActive(true);
    if (CardsCScrollView) CardsCScrollView->RefreashScrollView();
  };
  GhostGodScreen::SetGhostSpriteWithColor(c.SpIcon, TemplateInfo->item_icon(), GhostGodScreen::ghostGodAtlasPath,
                                          color);
  GhostGodScreen::SetGhostSpriteWithColor(c.SpIllustrated, TemplateInfo->head_icon(), GhostGodScreen::ghostGodAtlasPath,
                                          color, Action<>(this, drawn));
  SetTxt(c.LbLevel, level);
  SetTxt(c.LbName, GetUIText(TemplateInfo->name()));
  for (auto& frame : {c.SpBox, c.SpNameBg, c.SpIconBg})
    if (frame) frame->color = color;
}

bool GhostGodCard::CanBeHad() const { return RedPointManager::Instance()->CheckGhostCanActive(TemplateInfo->id()); }

// What can be done is marked in another place on the card in front.
void GhostGodCard::ShowMark() {
  // An owned ghost is marked when it can rise a level, a lacking one when it can be had. Only the
  // second kind also gets the label.
  const bool isMarked =
      InstanceInfo ? RedPointManager::Instance()->CheckGhostCanLevelUp(InstanceInfo.Get()) : CanBeHad();
  Show(mControl->SpRedPoint, isMarked && !isSelected_);
  Show(mControl->SpRedPointSelected, isMarked && isSelected_);
  Show(mControl->LbToActive, isMarked && !InstanceInfo);
}

void GhostGodCard::ShowSclectEff(bool select) {
  // Comes before ShowMark, which picks one of the two red points by it.
  isSelected_ = select;
  ShowMark();
  if (select)
    if (auto screen = GameUIRoots::Get<GhostGodScreen>()) screen->SlectCardInBook(this);
  if (mControl->TweenSelect) mControl->TweenSelect->SetEnabled(select);
  if (select && InstanceInfo) return getCardEff();
  // Reached when the card is not chosen, or is chosen but lacking: neither keeps an effect.
  if (effPrefabCtrl) {
    Show(effPrefabCtrl, false);
    effPrefabCtrl->finishEffect();
  }
}

void GhostGodCard::getCardEff() {
  if (effPrefabCtrl) effPrefabCtrl->finishEffect();
  effPrefabCtrl = nullptr;
  // One load at a time: its callback stores the effect, so a second would leave one that nobody
  // ends.
  if (effIsLoading) return;
  effIsLoading = true;
  auto played = [this](Handle<EffectPrefabCtrl> effect) {
    // Cleared even when no effect came, so that the next choice can try again.
    effIsLoading = false;
    effPrefabCtrl = effect;
    if (!effect) return;
    effect->object->localScale = Vector3::one;
    effect->object->localPosition = {};
    if (!isSelected_) effect->finishEffect();  // another has come to the front
  };
  // The effect's number comes from the ghost's: id 12 plays effect 125.
  EffectManager::Instance()->PlayEffectTransform(object, InstanceInfo->id() * 10 + 5, {}, -1, true,
                                                 EffectManager::Played(this, played));
}

void GhostGodCard::PlayUsingEffect() {
  constexpr float kSeconds = 1;
  auto frame = mControl->GoUsingEff;
  Show(frame, true);
  // The timer holds the frame and not the card, so it needs nothing of the card when it fires.
  TimerBehaviour::After(kSeconds, [frame] { Show(frame, false); });
}

// A position of 0 means not placed; the book asks for position 1 or 2.
bool GhostGodCard::IsInUse() const { return InstanceInfo && InstanceInfo->pos() > 0; }

void GhostGodCard::OnGhostCardClicked() {
  auto screen = GameUIRoots::Get<GhostGodScreen>();
  if (!screen) return;
  if (InstanceInfo)
    screen->HandleGhostGodHaveClickAction(InstanceInfo);
  else
    screen->HandleGhostGodNoHaveClickAction(TemplateInfo);
}
