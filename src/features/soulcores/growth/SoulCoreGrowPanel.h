#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "features/soulcores/SoulCoreUtils.h"

class SoulCoreBagCultivate;
class SoulCoreBagInfo;
class SoulCoreUpgradeChooseItem;
struct SoulCoreItemVo;

// One way in which soul cores grow, or end: chosen cores are used up for it.
class SoulCoreGrowPanel : public Component {
 public:
  Handle<SoulCoreBagCultivate> soulCoreCultivate;
  std::vector<int32> lstChooseItems;  // in the order of their places; 0: a place is empty
  bool IsChosen(int32 id) const;

  virtual void SetUp() {}                 // once, with its screen
  virtual void UpdatePanel() = 0;         // as it is for the selected core, with nothing chosen
  virtual bool SelectItem(int32 id) = 0;  // in or out; says whether it is in now
  virtual void UpdateSelected();          // the list beside it
  void ShowPanel();
  void FollowBag();  // cores, or what one needs, have come

 protected:
  virtual void Offer() = 0;                        // fills the list
  virtual void ShowChoice() { UpdateSelected(); }  // what comes of the chosen ones
  Shared<SoulCoreItemVo> Grown() const;
  Handle<SoulCoreBagInfo> Details() const;
  std::vector<Shared<SoulCoreItemVo>> Chosen() const;
  int32 OfferedCount() const;  // on all tabs
  void ShowCount() const;

  // What the chosen cores would make of it at a star.
  SoulCoreUtils::Gain GainOfChosen() const;
  SoulCoreUtils::Height HeightAt(int32 star) const;
  void ShowProspect(int32 star) const;
  void ShowNoProspect() const;
  void AskThen(Action<> send);  // first, if there is something of value among them
};
