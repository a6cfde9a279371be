/*
 * Brings letters from two sources, the mail list and the supplement transactions, into one
 * MailInfo form and keeps them together in LstMails. HandlerMailList replaces the whole list, so
 * HandleSupplementMail has to come after it for supplements to stay; that one exchanges nothing
 * but its own kind. Answers about picked rewards carry ids alone, so the goods are read from the
 * stored letters, summed and shown by ShowGain. A letter that arrives by itself is added once the
 * list has been received.
 */
#include "net/records/Mail.h"
#include "com/com_item.pb.h"
#include "com/com_social.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/common/Parsing.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_transaction.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "features/friends/MailScreen.h"
#include "features/guide/GuideTypes.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "ui/GameUIRoots.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::Com;

namespace {

constexpr int32 kLastItem = 9999999;  // above are pieces of equipment
// In seconds, 15 days or 1296000, as it is added to a send time in seconds.
constexpr uint64 kSupplementLife = 15 * 86400;

Shared<MailInfo> MailOf(const MailBean& bean) {
  auto mail = MakeShared<MailInfo>();
  mail->set_id(static_cast<uint64>(bean.Id));
  mail->set_expire_time(bean.OUT_TIME);
  mail->set_sender_name(bean.Send_ID);
  mail->set_title(bean.Title);
  mail->set_content(bean.Content);
  // A time that can't be read leaves the field unset; the letter is kept all the same.
  if (auto time = DateTime::Parse(bean.Send_Time)) mail->set_send_time(static_cast<uint64>(time->Ticks()));
  mail->set_is_picked(bean.IsPicked);
  mail->set_sender_id(ParseNumber<uint64>(bean.SEND_UID).value_or(0));

  // An id may occur more than once, and its counts are added: "101:2;102:1;101:3" gives 5 of 101
  // and 1 of 102. Parts with fewer than two numbers are skipped.
  Map<int32, int32> items;
  if (!bean.Attachment.empty())
    for (auto& part : Split(bean.Attachment, ';'))
      if (auto pair = CommonUtil::ParseToArray<int32>(part, ':'); pair.size() >= 2) items[pair[0]] += pair[1];
  for (auto& [id, count] : items) {
    auto* item = mail->add_drop_list();
    item->set_item_id(id);
    item->set_item_count(count);
    item->set_is_equip(id > kLastItem);
  }
  // The type follows from the goods, not from the server: a letter without any readable attachment
  // is a system letter, which HandlerDelAllSystemsRes removes.
  mail->set_mail_type(items.empty() ? MT_System : MT_Reward);
  return mail;
}

Shared<MailInfo> MailOf(const Proto::CS::SupplementInfo& supplement) {
  auto mail = MakeShared<MailInfo>();
  mail->set_mail_type(MT_Supplement);
  mail->set_expire_time(supplement.send_time() + kSupplementLife);
  mail->set_sender_name(supplement.sender_name());
  mail->set_title(supplement.title());
  mail->set_content(supplement.content());
  // The supplement's time is in seconds and GetDate is given milliseconds. The letter then holds
  // ticks, like those made from a MailBean, while its expire time stays in seconds.
  auto sent = TimeUtil::GetDate(static_cast<int64>(supplement.send_time()) * 1000);
  mail->set_send_time(static_cast<uint64>(sent.Ticks()));
  mail->set_is_picked(supplement.ispicked());
  // The transaction's id goes here and the mail id stays unset, so supplements are found by
  // extend_info in HandleSupplementRewardRes and not by GetMailInfoByMailId.
  mail->set_extend_info(supplement.id());
  for (auto& [id, count] : MapOf(supplement.rewards())) {
    auto* item = mail->add_drop_list();
    item->set_item_id(id);
    item->set_item_count(count);
  }
  return mail;
}

// A package that turns into a gift is used at once, with no tip here. An id without an item row is
// shown if it is above kLastItem, as equipment; any other unknown id passes silently.
void ShowGain(int32 id, int32 count) {
  auto item = DataManager::Instance()->GetItemInfo(id);
  if (item && item->type() == IT_TransactionPackage && item->effect_type() == Proto::CS::IET_ItemToGift)
    CClientSendMessage::SendItemUseGeneralReq(id, count);
  else if (item || id > kLastItem)
    UISuspendTextMgr::PushItemGetTipText(id, count);
}

}  // namespace

std::vector<uint64> NetDataMgr::MailIdsOf(const std::string& text) {
  std::vector<uint64> ids;
  // Parts that are not numbers are left out: "12;x;15" gives 12 and 15.
  for (auto& part : Split(text, ';'))
    if (auto id = ParseNumber<uint64>(part)) ids.push_back(*id);
  return ids;
}

void NetDataMgr::HandlerMailList(Shared<RecMailList> reply) {
  LstMails.clear();
  for (auto& bean : reply->mail) LstMails.push_back(MailOf(bean));
  if (!LstMails.empty()) HaveMailNew = true;
  // From now on single letters may be added by HandlerMailSendTrap. The red point is checked last,
  // when the list and both flags are up to date.
  HaveMailGetReq = true;
  RedPointManager::Instance()->CheckMailListRedPoint();
}

void NetDataMgr::HandleSupplementMail(Shared<Proto::CS::SupplementTransactionInfoRes> reply) {
  std::erase_if(LstMails, [](auto& mail) { return mail->mail_type() == MT_Supplement; });  // those of an earlier reply
  for (auto& supplement : reply->transactions()) LstMails.push_back(MailOf(supplement));
}

void NetDataMgr::HandleSupplementRewardRes(Shared<Proto::CS::SupplementTransactionRes> reply) {
  for (auto& mail : LstMails)
    if (mail->extend_info() == reply->supplementid()) mail->set_is_picked(true);
}

// Many letters may hold the same goods: they are told once.
void NetDataMgr::HandlerAllRewardsRes(Shared<RecPickMailAttachment> reply) {
  Map<int32, int32> gains;
  for (uint64 id : MailIdsOf(reply->PickedMail)) {
    auto mail = GetMailInfoByMailId(id);
    // The answer may name a letter that has since left the list; its goods are then unknown and it
    // is skipped.
    if (!mail) continue;
    RedPointManager::Instance()->MailRedPointState().RemovePoint(id, MailRedPointType::All);
    mail->set_is_picked(true);
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
    // Two letters with 10 and 5 of the same item end as one gain of 15.
    for (auto& gain : mail->drop_list()) gains[gain.item_id()] += gain.item_count();
  }
  // Each gain has its own guard, so one that fails holds up neither the others nor the step of the
  // guide below.
  for (auto& [id, count] : gains) Guard("a mail's gain", [id, count] { ShowGain(id, count); });
  TriggerGuideEnd(GuideEndType::GuideEndType_MailIsGot, 0);
}

// ---- Nobody calls these: the server sends the whole list again (HandlerMailList)

void NetDataMgr::HandleMailMarkReadRes(Shared<Proto::CS::MailMarkReadRes> reply) {
  // 1 marks the letter as read; HaveNotReadMail looks for 0.
  if (auto mail = GetMailInfoByMailId(reply->mail_id())) mail->set_flag(1);
}

void NetDataMgr::HandlerDelRes(Shared<Proto::CS::MailHandleRes> reply) {
  for (uint64 id : reply->mail_id()) {
    DelByMailId(id);
    if (auto screen = GameUIRoots::Get<MailScreen>()) screen->DelItemByMailId(id);
  }
}

void NetDataMgr::HandlerDelAllSystemsRes() {
  std::erase_if(LstMails, [](auto& mail) { return mail->mail_type() == MT_System; });
  if (auto screen = GameUIRoots::Get<MailScreen>()) screen->Update();
}

void NetDataMgr::HandlerMailSendTrap(Shared<Proto::CS::MailSendTrap> trap) {
  // Before the first list has come the letter is just announced: HandlerMailList clears whatever
  // is stored, so adding it now would be of no use.
  if (HaveMailGetReq) {
    // The letter points into the trap and keeps it alive.
    LstMails.push_back({trap, trap->mutable_mail_infos()});
    if (auto screen = GameUIRoots::Get<MailScreen>()) screen->Update();
  }
  HandlerNewMailTrap();
}

void NetDataMgr::HandlerNewMailTrap() {
  HaveMailNew = true;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

// ---- The list

Shared<MailInfo> NetDataMgr::GetMailInfoByMailId(uint64 id) {
  auto found = std::ranges::find_if(LstMails, [&](auto& mail) { return mail->id() == id; });
  return found == LstMails.end() ? nullptr : *found;
}

std::vector<Shared<MailInfo>> NetDataMgr::GetMailInfoByMailType(MailType type) {
  std::vector<Shared<MailInfo>> mails;
  std::ranges::copy_if(LstMails, std::back_inserter(mails), [&](auto& mail) { return mail->mail_type() == type; });
  return mails;
}

void NetDataMgr::DelByMailId(uint64 id) {
  std::erase_if(LstMails, [&](auto& mail) { return mail->id() == id; });
}

bool NetDataMgr::HaveNotReadMail(MailType type) {
  return std::ranges::any_of(LstMails, [&](auto& mail) { return mail->mail_type() == type && mail->flag() == 0; });
}
