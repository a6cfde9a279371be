// The second half of a draw: each core has its moment, the last drawn first, before all lie there as cards.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Time.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/ui/Tween.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/draws/DrawEffects.h"
#include "features/draws/DrawResControl.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/soulcores/SoulCoreAnimationControl.h"
#include "ui/Pictures.h"

using enum UISoundID;

// Presents the drawn cores one at a time and then lays them out as cards. ShowResult starts the
// Reveal routine, which walks waitForShowList backwards, fills in a core's texts through
// ShowSoulCore and waits in two pauses that a click can end. The figure loads meanwhile; its
// callback leads through TakeFigure to PlayFigure, a second routine that brings the burst and the
// picture. Shared state links the two: revealed_ tells a late figure from the current one, pause_
// carries the click, and isSkip is read before each core.
static const std::string kEffects = "arts/effect/$2d_prefeb/$UI_DrawCard/$Ui_DrawCardEff/";

// A cg_res makes a core special at any quality, so one of quality 3 still gets the stage effect.
// PlayFigure goes by quality alone and gives it the normal burst.
static bool IsSpecial(const Data::Soulcore& core) { return !core.cg_res().empty() || core.quality() >= 5; }

void DrawRewardsPanel::ShowResult() {
  Show(control->processPanel, false);
  Show(control->resultPanel, true);
  Show(control->showPic, true);
  Show(control->btnSkip1, num != 1 && !isSkip);
  control->StopRoutine(reveal_);
  reveal_ = control->StartRoutine(Reveal());
}

Routine DrawRewardsPanel::Reveal() {
  auto& c = *control;
  // Counts down without letting the unsigned index wrap: three cores give 2, 1, 0, and an empty
  // list leads straight to EndReveal.
  for (size_t i = waitForShowList.size(); i-- > 0;) {
    auto core = waitForShowList[i];
    const bool isSpecial = IsSpecial(*core);
    // Read anew for each core, so a click during the reveal lets the present core finish and drops
    // the ordinary ones after it.
    if (isSkip && !isSpecial) continue;
    if (isSpecial) {
      SoundManager::PlayUISound(OrangeCardShow);
      for (auto& shown : {c.showPic->object, c.btnSkipOne, c.btnSkip1, c.labLine1->object}) Show(shown, false);
      auto stage = MainCityTimeLineCtrl::Instance;
      auto effect = stage ? stage->DarwCardTimeEffect_1 : nullptr;
      Show(effect, true);
      if (effect) effect->Play();
      AWAIT(Seconds(effect ? effect->Duration() : 0));
      Show(effect, false);
      Show(c.showPic, true);
      Show(c.btnSkip1, num != 1 && !isSkip);
    }
    Show(c.btnSkipOne, true);
    Show(c.Spe_bomb, false);
    Show(c.Normal_bomb, false);
    SwitchRoleBack(0);
    for (auto& tween : c.showPic->object->GetAllBelow<Tween>(true)) tween->Sample(0);  // its name comes with its figure
    // Set again for each core, since OnClickSkipOne turns it off.
    c.showPic->resetOnPlay = true;
    ShowSoulCore(core);
    // A click sets pause_ to None and so ends just the current wait: in Hold it completes the
    // picture, in Next it moves on to the next core.
    for (Pause pause : {Pause::Hold, Pause::Next}) {
      pause_ = pause;
      // PlayFigure waits 2 s before it shows a figure of quality 5 or more, so Hold lasts 2.5 s
      // there; otherwise it is 0.1 s against 1 s.
      const float end = Time::time + (pause == Pause::Next ? 2 : isSpecial ? 2.5f : 1);
      AWAIT(Until([this, end] { return pause_ == Pause::None || Time::time >= end; }));
    }
    pause_ = Pause::None;
    if (num != 1) {
      // Otherwise a PlayFigure that still waits would show the picture again after it is hidden
      // here.
      control->StopRoutine(figure_);
      Show(c.spr, false);
    }
  }
  EndReveal();
}

// A single core keeps its place. Who has skipped so far sees it only now, unless it is too special to be skipped.
void DrawRewardsPanel::EndReveal() {
  auto& c = *control;
  Show(c.btnSkip1, false);
  Show(c.btnSkipOne, false);
  if (num == 1) {
    if (isSkip && !IsSpecial(*waitForShowList[0])) ShowSoulCore(waitForShowList[0]);
  } else {
    Show(c.cardList, true);
    ShowPage();
    Show(c.showPic, false);
  }
  Show(c.btnGroup, true);
  // Has to follow ShowSoulCore, which shows this line again.
  Show(c.labLine1, false);
}

void DrawRewardsPanel::OnClickSkipAll() {
  if (num == 1) SoundManager::PlayUISound(DialogSkip);
  isSkip = true;
  Show(control->btnSkip1, false);
}

void DrawRewardsPanel::OnClickSkipOne() {
  if (pause_ == Pause::Hold) {
    control->showPic->resetOnPlay = false;  // what is there already stays when the figure comes
    for (auto& tween : control->showPic->object->GetAllBelow<Tween>(true)) {
      tween->SetProgress(1);
      tween->Sample(1);  // also what still waits for its figure
    }
    control->SpineAni->SetNowTime(0);
  }
  pause_ = Pause::None;
}

// ---- One core

void DrawRewardsPanel::ShowSoulCore(Ptr<Data::Soulcore> core) {
  auto& c = *control;
  c.lbTitle->SetText(GetUIText(core->first_name()));
  c.lbName->SetText(GetUIText(core->last_name()));
  const std::string english = GetUIText(core->eng_name());
  Show(c.lbEnName, !english.empty());
  c.lbEnName->SetText(GetQualityColor(core->quality()) + english);
  c.labNameGrid->Reposition();
  ShowCherish(core->is_cherish());
  c.sprType->spriteName = GetSprName(core->type());
  c.lbSocoreType->SetText(SetSoulCoreType(core->type()));
  CommonUtil::PictureSwitch(c.spStar, GetQualityPic(core->quality()));
  Show(c.labLine1, true);
  c.labLine1->SetText(GetUIText(core->stage_lines()));

  TransformExtension::DestroyAllChild(c.spineParent);
  revealed_ = core;
  // An odd id is lowered by one: 1007 and 1006 both load soulcore_1006.
  const std::string id = std::to_string(core->id() - core->id() % 2);  // cherished ones look like the others
  auto loaded = [this, core](Shared<ResLoadParams>, Handle<Object> figure) {
    if (core != revealed_) return;  // the next one stands there already
    if (!figure) return Console::Error("There is no figure of the soul core: " + core->introducepf_res());
    TakeFigure(figure.As<SceneObject>(), core);
  };
  ResourceManager::Instance()->LoadResource("arts/effect/$soulcore/$soulcore_" + id + "/soulcore_" + id + ".prefab",
                                            ResLoadDelegate(mPanelRoot, loaded));
}

void DrawRewardsPanel::ShowCherish(bool isCherish) {
  constexpr int32 kAboveCard = 21;
  Show(control->cherishParent, isCherish);
  Show(cherishEff, isCherish);
  // The effects are requested once, when the first cherished core comes; later calls just show or
  // hide them.
  if (!isCherish || std::exchange(isLoadCherish, true)) return;
  AttachAsset(kEffects + "DrawCard_Resback_ZhiZhen_eff.prefab", control->cherishParent, [](Handle<SceneObject> effect) {
    for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true)) renderer->sortingOrder = kAboveCard;
  });
  // This one hangs beside the backgrounds, not under cherishParent, so it needs its own Show
  // above. Another core may be on when it arrives, hence the look at cherishParent's present
  // state.
  AttachAsset(kEffects + "DrawCard_Resback_ZhiZhen_02_eff.prefab", control->roleBack_eff[0]->Parent(),
              {mPanelRoot, [this](Handle<SceneObject> effect) {
                 cherishEff = effect;
                 Show(effect, control->cherishParent->ActiveSelf());
               }});
}

void DrawRewardsPanel::TakeFigure(Handle<SceneObject> copyFrom, Ptr<Data::Soulcore> core) {
  constexpr int32 kAboveCard = 20;
  auto parent = control->spineParent;
  TransformExtension::DestroyAllChild(parent);
  auto figure = AddChild(parent, copyFrom);
  figure->name = core->name();
  TransformExtension::ChangeLayer(figure, Layers::kUI, true);
  const auto meshes = figure->GetAllBelow<MeshRenderer>(true);
  // Added to each renderer's own order, so the parts of a figure keep their order among
  // themselves.
  for (auto& renderer : meshes) renderer->sortingOrder += kAboveCard;
  if (meshes.empty()) ShowFlatFigure(figure, *core, kAboveCard);
  control->StopRoutine(figure_);
  figure_ = control->StartRoutine(PlayFigure(core->quality()));
}

// Cores without a moving figure are shown as a picture, a bit aside.
void DrawRewardsPanel::ShowFlatFigure(Handle<SceneObject> figure, const Data::Soulcore& core, int32 sortingOrder) {
  auto picture = figure->GetBelow<SpriteRenderer>(true);
  if (!picture) return;
  std::string res = core.introducepf_res();
  // The picture's name is looked up without the last character. The check is needed because
  // pop_back on an empty string is undefined.
  if (!res.empty()) res.pop_back();
  CommonUtil::LoadSprite("Prefab/UI/$LevelAndMap/$LevelPic/" + SoulCoreAnimationControl::GetBackCardName(res) + ".png",
                         picture);
  picture->sortingOrder += sortingOrder;
  figure->localPosition += Vector3(-0.35f, 0.4f, 0);
}

Routine DrawRewardsPanel::PlayFigure(int32 quality) {
  auto& c = *control;
  // EndReveal shows btnGroup, so isLast means that the reveal is over, as for a single core that
  // was skipped. Reveal did not wind its tweens back, and the picture appears without playing
  // them.
  const bool isSpecial = quality > 4, isLast = c.btnGroup->ActiveSelf();
  if (isSpecial) {
    Show(c.Spe_bomb, true);
  } else {
    SoundManager::PlayUISound(CommonCardShow);
    Show(c.Normal_bomb, true);
    c.Normal_bomb->ChangeColor(SoulCore_QUALITY{quality});
    AlphaTween::Begin(c.Normal_bomb->object, 0.8f, 0);
  }
  AWAIT(Seconds(isSpecial ? 2 : 0.1f));
  c.SpineAni->Init(0.5f);
  Show(c.spr, true);
  if (!isLast) c.showPic->Play();
  SwitchRoleBack(quality);
}

// All are hidden first, so that an effect that is there already starts again.
void DrawRewardsPanel::SwitchRoleBack(int32 quality) {
  ShowOnly(control->roleBack_eff, -1);
  // Quality 1 to 6 is at index 0 to 5. Reveal passes 0, which becomes -1 and leaves them all
  // hidden.
  ShowOnly(control->roleBack_eff, quality - 1);
}
