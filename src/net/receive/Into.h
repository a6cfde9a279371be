#pragma once
#include "app/AppGlobal.h"
#include "core/MessageDispatcher.h"
#include "net/NetDataMgr.h"
#include "net/receive/Common.h"

// Handlers of the usual kind, out of what shall happen with the message:
//
//   {CT_Mail, CC_MailGetRes, Into<&NetDataMgr::HandlerMailList>},
//   {CT_Shop, CC_ShopFundBuyRes, Into<&ShopInfoManager::HandleShopFundBuyRes, UIMsg::Shop_Fund_Buy>},  // then told
//   {CT_Instance, CC_RandomDiceRes, Told<RandomDiceRes, MsgConst::Msg_RandomDiceRes>},                 // only told
//
// The event carries the message.
namespace CHandleRecveMsg {

// Who keeps what a class is told. Those that live in the store have their own line in Keepers.h.
template <class T>
auto KeeperOf(T*) {
  return T::Instance();
}
inline Ptr<NetDataMgr> KeeperOf(NetDataMgr*) { return AppGlobal::NetData(); }

template <class Message>
Shared<Message> Read(const CNetRecvMsg& msg) {
  if constexpr (std::is_base_of_v<google::protobuf::MessageLite, Message>)
    return msg.GetMsgData<Message>();
  else
    return msg.GetMsgDataJson<Message>();
}

template <auto event>
void Tell(Boxed data) {
  MessageDispatcher<decltype(event)>::SendMessage(event, 0, std::move(data));
}

template <auto Method>
struct Keeping;
template <class Keeper, class Message, void (Keeper::*Method)(Shared<Message>)>
struct Keeping<Method> {
  template <auto... events>
  static void Handle(const CNetRecvMsg& msg) {
    auto message = Read<Message>(msg);
    if (!message) return;
    (KeeperOf(static_cast<Keeper*>(nullptr)).Get()->*Method)(message);
    (Tell<events>(message), ...);
  }
};
template <class Message, auto... events>
void HandleTold(const CNetRecvMsg& msg) {
  if (auto message = Read<Message>(msg)) (Tell<events>(message), ...);
}

template <auto Method, auto... events>
inline constexpr Receiver Into = {&Keeping<Method>::template Handle<events...>, FunctionName<Method>()};
template <class Message, auto... events>
inline constexpr Receiver Told = {&HandleTold<Message, events...>, TypeName<Message>()};
template <void (*Function)(const CNetRecvMsg&)>
inline constexpr Receiver By = {Function, FunctionName<Function>()};

}  // namespace CHandleRecveMsg
