/*
 * Paints one place on the disk. Both overloads of Refresh set InstanceInfo and TemplateInfo
 * together before they hand three colours to Draw, which takes the icon's name from TemplateInfo.
 * ShowSelectEff goes by InstanceInfo, so a Refresh has to come before it.
 */
#include "features/skills/ghostgods/GhostGodItem.h"

#include "com/com_ghost_god.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_ghost_god_base.pb.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "features/skills/ghostgods/GhostGodControls.h"
#include "features/skills/ghostgods/GhostGodScreen.h"
#include "ui/SmallWords.h"

void GhostGodItem::Refresh(Shared<Proto::Com::GhoestGodBaseInfo> data) {
  InstanceInfo = data;
  TemplateInfo = DataManager::Instance()->GetGhostGodInfo(data->id());
  const Color element =
      DataManager::Instance()->GetGhostPropertyColor(static_cast<GhostGodProperty>(TemplateInfo->property_type()));
  Draw(Color::white, element, element);
}
void GhostGodItem::Refresh(Ptr<Data::GhostGodBase> data) {
  // Cleared, so that ShowSelectEff passes over a place that showed an owned ghost god before.
  InstanceInfo = nullptr;
  TemplateInfo = data;
  Draw(Color::black, Color::black, Color::white);
}

// The icon's colour travels with the load request and is applied once the atlas has arrived.
// Sparks and glow are optional.
void GhostGodItem::Draw(Color icon, Color place, Color effect) {
  auto& c = *mControl;
  GhostGodScreen::SetGhostSpriteWithColor(c.SpIcon, TemplateInfo->item_icon(), GhostGodScreen::ghostGodAtlasPath, icon);
  c.SpBgLight->color = c.SpIconBg->color = place;
  if (auto sparks = c.SpBgLight->object->GetBelow<ParticleSystem>(true)) sparks->main.startColor = place;
  if (auto glow = c.AnimSelectEff ? c.AnimSelectEff->Get<SpriteRenderer>() : nullptr) glow->color = effect;
}

void GhostGodItem::ShowSelectEff(bool show) {
  if (!InstanceInfo) return;
  Show(mControl->SpBgLight, show);
  if (show && mControl->AnimSelectEff) mControl->AnimSelectEff->Play("Huanka", 0);
}
