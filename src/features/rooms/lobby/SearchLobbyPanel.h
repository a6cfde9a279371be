#pragma once
#include "features/rooms/lobby/BaseLobbyPanel.h"

class InputField;

// A page whose rooms are chosen by filters, or by the beginning of their names.
class SearchLobbyPanel : public BaseLobbyPanel {
 public:
  Handle<SceneObject> filtrateBar, goSearchRoot;  // one of the two is seen
  Handle<SceneObject> btnSearch, btnCancel;
  Handle<InputField> iptSearchRoom;
  void Fields(FieldList& f) override;

 protected:
  void UIBindLisenter() override;
  virtual bool Accepts(const CustomRoomProperty& room) const = 0;  // by its filters
  virtual void HideFilters() {}                                    // the window where they are chosen

 private:
  void FiltrateRoomList(const Rooms& rooms) final;
  void ShowSearch(bool on);
};
