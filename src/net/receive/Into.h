#pragma once
#include "app/AppGlobal.h"
#include "core/MessageDispatcher.h"
#include "net/NetDataMgr.h"
#include "net/receive/Common.h"

// Handlers of the usual kinds, out of what shall happen with the message:
//
//   {CT_Mail, CC_MailGetRes, Into<&NetDataMgr::HandlerMailList>},
//   {CT_Shop, CC_ShopFundBuyRes, Into<&ShopInfoManager::HandleShopFundBuyRes, UIMsg::Shop_Fund_Buy>},  // then told
//   {CT_Role, CC_RoleSwitchCampRes, Into<SwitchCamp>},  // a function: void SwitchCamp(Shared<RoleSwitchCampRes>)
//   {CT_Instance, CC_RandomDiceRes, Told<RandomDiceRes, MsgConst::Msg_RandomDiceRes>},  // only told
//   {CT_Equip, CC_FashionWearRes, Told<Nothing, MsgConst::Msg_EquipChange>},
//
// The event carries the message. What takes nothing is called whatever the body says.
namespace CHandleRecveMsg {

// Who keeps what a class is told.
template <class T>
auto KeeperOf(T*) {
  return T::Instance();
}
inline Ptr<NetDataMgr> KeeperOf(NetDataMgr*) { return Store(); }
inline Shared<EventInfoManager> KeeperOf(EventInfoManager*) { return Store()->EventInfoManager(); }
inline Shared<FashionInfoManager> KeeperOf(FashionInfoManager*) { return Store()->FashionInfo(); }
inline Shared<FriendNetInfo> KeeperOf(FriendNetInfo*) { return Store()->FriendInfo(); }
inline Shared<GuildData> KeeperOf(GuildData*) { return Store()->GuildNetInfo(); }
inline Shared<HeadIconInfo> KeeperOf(HeadIconInfo*) { return Store()->HeadIconInfo(); }
inline Shared<PassportInfoManager> KeeperOf(PassportInfoManager*) { return Store()->PassportInfo(); }
inline Shared<PushGiftManager> KeeperOf(PushGiftManager*) { return Store()->PushGift(); }
inline Shared<QuestNetInfo> KeeperOf(QuestNetInfo*) { return Store()->QuestInfo(); }
inline Shared<ShopInfoManager> KeeperOf(ShopInfoManager*) { return Store()->ShopInfoNew(); }
inline Shared<VersionActivityManager> KeeperOf(VersionActivityManager*) { return Store()->VersionActivityInfoNew(); }

struct Nothing {
  explicit operator bool() const { return true; }
  operator Boxed() const { return {}; }
};

// Absent when the body can't be read.
template <class Message>
auto Read(const CNetRecvMsg& msg) {
  if constexpr (std::is_same_v<Message, Nothing>)
    return Nothing();
  else if constexpr (std::is_base_of_v<google::protobuf::MessageLite, Message>)
    return msg.GetMsgData<Message>();
  else
    return msg.GetMsgDataJson<Message>();
}

template <auto event>
void Tell(Boxed data = {}) {
  MessageDispatcher<decltype(event)>::SendMessage(event, 0, std::move(data));
}

template <class Keeper, class Message>
Shared<Message> Take(const CNetRecvMsg& msg, void (Keeper::*take)(Shared<Message>)) {
  auto message = Read<Message>(msg);
  if (message) (KeeperOf(static_cast<Keeper*>(nullptr)).Get()->*take)(message);
  return message;
}
template <class Keeper>
Nothing Take(const CNetRecvMsg&, void (Keeper::*take)()) {
  (KeeperOf(static_cast<Keeper*>(nullptr)).Get()->*take)();
  return {};
}
template <class Message>
Shared<Message> Take(const CNetRecvMsg& msg, void (*take)(Shared<Message>)) {
  auto message = Read<Message>(msg);
  if (message) take(message);
  return message;
}

template <auto Function, auto... events>
void HandleInto(const CNetRecvMsg& msg) {
  if (auto message = Take(msg, Function)) (Tell<events>(message), ...);
}
template <class Message, auto... events>
void HandleTold(const CNetRecvMsg& msg) {
  if (auto message = Read<Message>(msg)) (Tell<events>(message), ...);
}

template <auto Function, auto... events>
inline constexpr Receiver Into = {&HandleInto<Function, events...>, FunctionName<Function>()};
template <class Message, auto... events>
inline constexpr Receiver Told = {&HandleTold<Message, events...>, TypeName<Message>()};
template <void (*Function)(const CNetRecvMsg&)>
inline constexpr Receiver By = {Function, FunctionName<Function>()};

}  // namespace CHandleRecveMsg
