#pragma once
#include "features/friends/MultiPanel.h"

// Who came into the day's ranked levels, to help or to disturb.
class InstanceRankMultiPanel final : public MultiPanel {
 public:
  void Init(Handle<SocialMultiPanel> screenControl) override;
};
