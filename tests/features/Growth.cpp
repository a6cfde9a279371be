/*
 * Prepares a logged-in role with its widgets and gives the tests ways to change and compare what
 * it owns. SetUp waits until bag, runes and two drawings have arrived, so a test starts from a
 * complete store. Possessions are compared as one text, which OwnedAfterLogin builds again from
 * the server's data and ExpectRefused holds against each request. Requests are answered only while
 * the world runs, hence the waits after sending.
 */
#include "tests/features/Growth.h"

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "features/forge/RuneBagInfo.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "localserver/rules/Days.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"
#include "tests/features/Belongings.h"

using namespace Proto::CS;

void Growth::SetUp() {
  LoggedIn::SetUp();
  GameUI::OpenTop();
  ProxyUser::Instance()->GetServerTime(local::UnixTime());
  // The login fills the store bit by bit. Going on before gold and runes are there would make
  // later comparisons see them as changes.
  ASSERT_TRUE(Play([] { return Count(1001) > 0 && !Store()->RoleRuneItems.empty(); }));
  for (int32 drawing : {2101, 2102}) CClientSendMessage::SendItemGetItem(drawing, 1);  // else they come with the story
  ASSERT_TRUE(Play([] { return Store()->RoleDrawItems.size() == 2; }));
}

// The next test has tables of its own.
void Growth::TearDown() {
  // The widget and the item shown in it go first, while the tables they were made from still
  // exist.
  GameUIRoots::Close<RuneBagInfo>();
  AppGlobal::roleBagItemVo = nullptr;
  LoggedIn::TearDown();
}

int64 Growth::Count(int32 item) { return Store()->GetRoleBagItemVoQtyByDataId(item); }

// The map sorts by id, so equal possessions give equal text whatever order the store keeps them
// in.
std::string Belongings() {
  auto store = Store();
  std::map<uint64, std::string> things;
  for (auto& [id, item] : store->RoleBagitems) things[id] = item->iInfo->ShortDebugString();
  for (auto& [id, item] : store->RoleDrawItems) things[id] = item->iInfo->ShortDebugString();
  for (auto& [id, piece] : store->RoleBagEquips) things[id] = piece->eInfo->ShortDebugString();
  for (auto& [id, runes] : store->RoleRuneItems) things[id] = runes->rInfo->ShortDebugString();
  std::string text = std::to_string(store->RoleBaseInfo->gold()) + " gold\n";
  for (auto& [id, thing] : things) text += thing + "\n";
  return text;
}

std::string Growth::Owned() { return Belongings(); }

std::string Growth::OwnedAfterLogin() {
  // Emptied before the login, or the old runes would end the wait at once and the old store would
  // be compared with itself.
  AppGlobal::CleanData();
  CClientSendMessage::SendRoleLoginReq(ChosenRole().charid);
  Play([] { return !Store()->RoleRuneItems.empty(); });
  return Owned();
}

void Growth::Undress() {
  auto store = Store();
  // Walks over a copy, since taking a piece off changes the worn equipment. SendWearEquip then
  // tells the server about all of it in one go.
  for (auto& [id, piece] : Map(store->EquipsOnBody())) store->TakeOfEquip(id);
  EquipBagScreen::SendWearEquip();
  Play([] { return false; }, 0.2);  // the server answers
}

void Growth::Pass(int32 level) {
  auto store = Store();
  EntityPlayerMain hero;  // has done no harm
  // A plain hero takes the main player's place while the level is entered and left, and the former
  // one is put back at the end.
  auto before = std::exchange(AppGlobal::m_MainPlayer, &hero);
  ASSERT_TRUE(EnterLevel(level));
  CClientSendMessage::SendInstanceLeave(level);
  ASSERT_TRUE(Play([&] { return store->IsInstancePass(level, 1); })) << level;
  AppGlobal::m_MainPlayer = before;
}

void Growth::Drag(Handle<SceneObject> from, Handle<SceneObject> to) {
  auto pixels = [](Handle<SceneObject> object) {
    const Vector3 at = EventCamera::Main()->WorldToScreenPoint(object->Position());
    return Vector2{at.x, at.y};
  };
  const Vector2 start = pixels(from), end = pixels(to);
  Input::SetMousePosition(start);
  World::Advance(0.02f);
  Input::SetMouseButton(0, true);
  // Eleven positions, from 0 to 10 tenths of the way: at i = 3 the pointer has covered 30 percent.
  // The first equals the start, so the press is seen before any movement.
  for (int32 i = 0; i <= 10; i++) {
    World::Advance(0.02f);
    Input::SetMousePosition(start + (end - start) * (static_cast<float>(i) / 10));
  }
  World::Advance(0.02f);  // and lets go at once
  Input::SetMouseButton(0, false);
  World::AdvanceFor(0.1f);
}

void Growth::ExpectRefused(Requests requests, const std::function<std::string()>& state) {
  const std::string before = state();
  for (auto& [what, send] : requests) {
    SCOPED_TRACE(what);
    send();
    Settle();
    // A refusal may open a dialog, which must not stay in the way of the next request.
    GameUIRoots::CloseCurrentDialog();
    EXPECT_EQ(state(), before);
  }
}
