#pragma once
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "features/rooms/hall/BaseRoomPanel.h"

class NetworkUserData;
class RoomerInfo;

// A panel of the hall that shows who is in the room. Hiding it leaves the room.
class BaseRoomInfoPanel : public BaseRoomPanel {
 public:
  void Show() override;
  void Hide() override;
  void BindUIListener() override;

  Handle<SceneObject> btnSingleInvite, btnMultiInvite;  // either may be missing
  void Fields(FieldList& f) override;

 protected:
  virtual void InitRoom() = 0;                                // fills the seats
  virtual void AddRoomer(const Message<UIMsg>& message) = 0;  // with his client's id
  virtual void RemoveRoomer(const Message<UIMsg>& message) = 0;
  virtual void OnClickSingleInvite(Handle<SceneObject> go);
  virtual void OnClickMultiInvite(Handle<SceneObject> go);

  // Fills a seat; nobody leaves it empty. Without its widget, the one on the seat is taken and given back.
  Handle<RoomerInfo> UpdateRoomerInfo(Handle<SceneObject> roomer, Handle<NetworkUserData> userData,
                                      Handle<RoomerInfo> info);
  void UpdateRoomerInfo(Handle<RoomerInfo> info, Handle<NetworkUserData> userData);

 private:
};
