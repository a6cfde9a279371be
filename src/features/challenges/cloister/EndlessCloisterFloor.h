#pragma once
#include "data/TableEnums.h"
#include "engine/scene/Component.h"

class EndlessCloisterFloorControl;
class EndlessCloisterScreen;

// A floor of the endless cloister in the list of its screen.
class EndlessCloisterFloor final : public Component {
 public:
  static inline int32 curSelectedFloorNo = 0;
  static inline int32 curEnterFloorNo = 0;  // being entered
  static void Select(int32 floor);          // both never beyond the top of the tower of skills
  static void Enter(int32 floor);

  void SetParent(Handle<EndlessCloisterScreen> parent) { parentScreen = parent; }
  void BindFloorData(int32 floor, EndlessType type);
  void RefreshFloorState(bool pass, int32 floorid);
  void SetIsBoss(int32 floorid);
  int32 FloorNo() const { return floorNo; }
  bool IsOpen() const { return bPass; }

  void Start() override;

 private:
  void UpdateFloorInfo();
  void ShowHardMode(int32 hardMode);
  void OnSelectedFloorChanged();

  EndlessType endlessType = EndlessType::skill;
  int32 floorNo = 0;
  bool bPass = false;  // it has been passed, or is the next one
  Handle<EndlessCloisterScreen> parentScreen;
  Handle<EndlessCloisterFloorControl> mControls;
};
