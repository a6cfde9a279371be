#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "net/relay/RelayManager.h"

class CenterOnChild;
class CreateRoomDiffItem;
class CreateRoomInfoControl;
class CreateRoomInfoScreen;
class CreateRoomRuleItem;
class Grid;
class InputField;
class ScrollView;
class Widget;
enum class MultiplayerType : int32;

// What a mode asks for before its room is made. The base knows the name, and the way to the room.
class CreateRoomInfo : public Component {
 public:
  Handle<CreateRoomInfoScreen> screen;
  MultiplayerType mode{};

  virtual void Refresh() = 0;
  virtual void CloseBtn(Handle<SceneObject> obj);
  virtual void StartBtnClick(Handle<SceneObject> obj);
  virtual void StartGame() = 0;                             // the name is free
  virtual void OndiffCenter(Handle<SceneObject> obj) = 0;   // chosen in the first picker
  virtual void OnLayerCenter(Handle<SceneObject>) {}        // in the second
  virtual void OnLayer2Center(Handle<SceneObject>) {}       // in the third
  virtual void OnClickCreateRoom(Handle<SceneObject> obj);  // the server has nothing against the name
  virtual bool CheckCreateLegitimacy();                     // or the player learns what is wrong

 protected:
  Handle<CreateRoomInfoControl> Control() const;
  std::string RoomName() const;
  std::string Password() const;
  static bool IsFitForInvitations(const InputField& field);  // or he learns which sign isn't, and can mend it

  // What a picker offers, and what it shows first.
  using Items = std::vector<Handle<CreateRoomDiffItem>>;
  using Offers = std::vector<std::pair<int32, std::string>>;  // value, words
  void Fill(Items& items, Handle<Grid> grid, Handle<CreateRoomDiffItem> prefab, const Offers& offers);
  void CenterAfterLayout(Handle<CenterOnChild> picker, float seconds,
                         std::function<Handle<CreateRoomDiffItem>()> chosen, bool isFixed = false);
  static void SetChoice(Handle<Widget> dragArea, bool isFree);
  static void PlacePicker(Handle<ScrollView> picker, Handle<Widget> dragArea, float x, float dragX, float width,
                          int32 dragWidth);
  void PlaceGrids();
  Handle<CreateRoomRuleItem> AddRule(const char* title, size_t place);

 private:
  void OnRooms(const Map<std::string, RelayRoom>& rooms);
  void OnNoRooms();
  bool isLobbyAsked_ = false;  // whether the name is free
};
