#pragma once
#include <vector>

#include "Forward.h"
#include "data/Load.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class COGModeScreenControl;
class ChallengeGodInstanceItemControl;
enum class COG_MODE : int32;
struct RecRankSeason;

// The levels of a mode in the hub.
class COGInstanceList final : public Component {
 public:
  void Init(COG_MODE mode, const Rows<Data::Instance>& levels);
  bool IsCurrentInstanceCanEnter(int32 instance) const;  // or the player learns why not
  Handle<ChallengeGodInstanceItemControl> Find(int32 instance) const;
  // A tap chooses. Of the quick mode first the season is asked for anew, then the ranking, which its details show.
  void OnPressInstance(Handle<ChallengeGodInstanceItemControl> item, bool pressed);
  void AskSeason();  // for whom was tapped last
  void RefreshSeason(Shared<RecRankSeason> season);
  void RefeshRankListData();  // the ranking has come
  void Update() override;

 private:
  void InitControl(ChallengeGodInstanceItemControl& item, const Data::Instance& level);

  Handle<COGModeScreenControl> mControls;
  Rows<Data::Instance> dataList;
  std::vector<Handle<ChallengeGodInstanceItemControl>> instanceList;
  COG_MODE thisCogMode{};
  bool pressStatus = false;
  bool triggerPress = true;  // it is no drag yet
  Vector2 pressPos;
  int32 instid = 0;  // the last one tapped in the quick mode
  Shared<RecRankSeason> _tRankSeason;
  bool awaitsRanking_ = false;
};
