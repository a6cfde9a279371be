#pragma once
#include "Forward.h"
#include "data/Load.h"
#include "engine/scene/Component.h"

class ChallengeGodScreenControl;

// All levels of a mode. A tap chooses one and says so.
class ChallengeGodInstanceList : public Component {
 public:
  void Init(Action<> onChosen);
  bool IsCurrentInstanceCanEnter() const;  // or the player learns why not

 protected:
  void Build(const Rows<Data::Instance>& levels, Action<> onChosen);

 private:
  Handle<ChallengeGodScreenControl> mControls;
  Rows<Data::Instance> dataList;
  Action<> onChosen_;
};

// Those that need no battle server. The first is chosen from the start.
class ChallengeGodOfflineInstanceList final : public ChallengeGodInstanceList {
 public:
  void Init(Action<> onChosen);
};
