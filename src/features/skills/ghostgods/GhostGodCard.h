#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"
#include "lang/Pointers.h"

class CustomScrollView;
class EffectPrefabCtrl;
class GhostGodCardControl;

// A ghost god on a card: one that the role has, or the dark shape of one that it lacks.
class GhostGodCard final : public Component {
 public:
  Handle<GhostGodCardControl> mControl;
  Shared<Proto::Com::GhoestGodBaseInfo> InstanceInfo;  // absent: the role lacks it
  Ptr<Data::GhostGodBase> TemplateInfo;
  Handle<CustomScrollView> CardsCScrollView;  // laid out anew when the picture has come

  void Refresh(Shared<Proto::Com::GhoestGodBaseInfo> info, bool bShowEff);
  void Refresh(Ptr<Data::GhostGodBase> info);
  void ShowSclectEff(bool select);
  void ShowMark();  // as the bag is now
  void PlayUsingEffect();
  bool IsInUse() const;
  void OnGhostCardClicked();

 private:
  void Draw(const std::string& level);
  bool CanBeHad() const;
  void getCardEff();
  Handle<EffectPrefabCtrl> effPrefabCtrl;
  bool effIsLoading = false, isSelected_ = false;
};
