/*
 * Presents a soul core that has been won on a large card. ShowCore fills in the texts and
 * pictures, then loads the figure; only when that load has ended does the animation start, and the
 * animation brings up the card and the button that closes it. The quality is kept in a field so
 * that a page that was hidden can play the animation once it is back. Closing clears that field,
 * hides the card and tells whoever set the callback.
 */
#include "features/activities/lotteries/DrawnCoreCard.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/SoulCores.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Widgets.h"
#include "features/draws/DrawEffects.h"
#include "features/draws/DrawRewardsPanel.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void DrawnCoreCard::ShowCore(Ptr<Data::Soulcore> row) {
  BindClick(btnSoulcoreFinish, On<&DrawnCoreCard::Close>(this));
  Show(object, true);
  // The button stays hidden until PlayCardPicAni has revealed the card, so the card can't be
  // closed by it before then.
  Show(btnSoulcoreFinish, false);
  Show(goSpr, false);
  ShowOnly(roleBack_eff, -1);  // that of the core before
  lbSoulCoreFirstName->SetText(GetUIText(row->first_name()));
  lbSoulCoreLastName->SetText(GetUIText(row->last_name()));
  const std::string english = GetUIText(row->eng_name());
  Show(lbSoulCoreEngName, !english.empty());
  lbSoulCoreEngName->SetText(DrawRewardsPanel::GetQualityColor(row->quality()) + english);
  gridSoulCoreName->Reposition();
  Show(goCherishEff, row->is_cherish());
  spSoulCoreType->spriteName = DrawRewardsPanel::GetSprName(row->type());
  lbSoulCoreType->SetText(DrawRewardsPanel::SetSoulCoreType(row->type()));
  CommonUtil::PictureSwitch(spSoulCoreQuality, DrawRewardsPanel::GetQualityPic(row->quality()));
  lbSoulCoreLine->SetText(GetUIText(row->stage_lines()));

  // The figure of the core before is removed ahead of the load, so that two never stand on the
  // card together.
  TransformExtension::DestroyAllChild(traSoulCoreSpineParent);
  auto loaded = [this, row](Shared<ResLoadParams>, Handle<Object> figure) {
    if (figure)
      OnSpineLoad(figure.As<SceneObject>(), *row);
    else
      Console::Error("There is no figure of the soul core: " + row->introducepf_res());
    // Set after a failed load too, so that the card still appears and can be closed. On a first
    // showing it is 0 until here, which keeps OnEnable from playing before the figure is there.
    quality_ = row->quality();
    // A hidden object can't run the routine. OnEnable starts it later from quality_.
    if (object->ActiveInHierarchy()) StartRoutine(PlayCardPicAni(quality_));
  };
  ResourceManager::Instance()->LoadResource(GetSpinePrefabRes(*row), ResLoadDelegate(this, loaded));
}

void DrawnCoreCard::OnSpineLoad(Handle<SceneObject> copyFrom, const Data::Soulcore& row) {
  constexpr int32 kAboveCard = 27, kFlatAboveCard = 25;
  auto figure = AddChild(traSoulCoreSpineParent, copyFrom);
  TransformExtension::ChangeLayer(figure, Layers::kUI, true);
  const auto meshes = figure->GetAllBelow<MeshRenderer>(true);
  for (auto& renderer : meshes) renderer->sortingOrder = kAboveCard;
  // A figure without any mesh renderer is treated as a flat picture and gets its own sorting
  // order.
  if (meshes.empty()) DrawRewardsPanel::ShowFlatFigure(figure, row, kFlatAboveCard);
}

// Hidden with its page, it plays once that is back.
void DrawnCoreCard::OnEnable() {
  if (quality_ != 0) StartRoutine(PlayCardPicAni(quality_));
}

Routine DrawnCoreCard::PlayCardPicAni(int32 quality) {
  const bool isSpecial = quality > 4;
  if (isSpecial) {
    Show(goSpecialEff, true);
  } else {
    SoundManager::PlayUISound(UISoundID::CommonCardShow);
    Show(goNormalEff, true);
    if (goNormalEff) goNormalEff->ChangeColor(SoulCore_QUALITY{quality});
  }
  // The special effect, from quality 5 on, plays for 2 seconds before the card is revealed; the
  // normal one gets only a tenth of a second.
  AWAIT(Seconds(isSpecial ? 2 : 0.1f));
  if (aniShow) aniShow->Init(0.5f);
  Show(goSpr, true);
  tweenSoulCore->Play();
  // The list starts at 0 and qualities at 1: quality 3 shows entry 2, and whatever is above 5
  // shares entry 4.
  ShowOnly(roleBack_eff, std::min(quality, 5) - 1);
  Show(btnSoulcoreFinish, true);
  Show(goSpecialEff, false);
  Show(goNormalEff, false);
}

bool DrawnCoreCard::IsShown() const { return object->ActiveSelf(); }
void DrawnCoreCard::Close() {
  // With 0 here OnEnable won't replay a core that has been closed. The callback comes last, so
  // that IsShown is already false when it runs.
  quality_ = 0;
  Show(object, false);
  closed();
}

void DrawnCoreCard::Fields(FieldList& f) {
  f("tweenSoulCore", tweenSoulCore)("btnSoulcoreFinish", btnSoulcoreFinish)("goSpr", goSpr);
  f("goCherishEff", goCherishEff, Optional)("traSoulCoreSpineParent", traSoulCoreSpineParent);
  f("goSpecialEff", goSpecialEff, Optional)("lbSoulCoreFirstName", lbSoulCoreFirstName);
  f("lbSoulCoreLastName", lbSoulCoreLastName)("lbSoulCoreEngName", lbSoulCoreEngName)("lbSoulCoreType", lbSoulCoreType);
  f("lbSoulCoreLine", lbSoulCoreLine)("gridSoulCoreName", gridSoulCoreName)("spSoulCoreType", spSoulCoreType);
  f("spSoulCoreQuality", spSoulCoreQuality)("goNormalEff", goNormalEff, Optional)("aniShow", aniShow, Optional);
  f("roleBack_eff", roleBack_eff, Optional);
}
