// Bindings and layers. Who reads the devices: InputDevices.cpp.
#include "player/input/CustomInputManager.h"

#include "account/AccountSystem.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "db/db_game.pb.h"
#include "engine/input/Input.h"
#include "features/settings/KeyBoardBtn.h"
#include "lang/Text.h"
#include "net/Json.h"

using enum InputEventId;

void CustomInputManager::Awake() {
  AwakeDontDestroyOnLoad();
  // Both axes of a stick carry one code, which is why Up, Down, Left and Right all have 509 as
  // their gamepad key. The flag marks axes that move to both sides; triggers and the cross go
  // without it.
  axes_ = {{509, "GamePad_Axis_X", true},
           {509, "GamePad_Axis_Y", true},
           {352, "GamePad_Right_Axis_X", true},
           {352, "GamePad_Right_Axis_Y", true},
           {340, "TriggerLeft"},
           {341, "TriggerRight"},
           {344, "AxisDirectionUp"},
           {345, "AxisDirectionDown"},
           {346, "AxisDirectionUp"},
           {347, "AxisDirectionDown"},
           {348, "AxisDirectionLeft"},
           {349, "AxisDirectionRight"}};
  InitSelf();
}

// ---- Bindings

std::string CustomInputItem::Name() const {
  // Line breaks in the translated text are dropped, so the name fits on one line.
  std::string name = GetUIText(Key);
  std::erase_if(name, [](char c) { return c == '\n' || c == '\r'; });
  return name;
}

bool CustomInputItem::IsFor(TriggerState state) const { return Has(TrStatee, state); }

CustomInputList CustomInputManager::GetInputsDefault() {
  // These values are indexes into kStates below, so both must keep the same order.
  enum States { Fight, City, Both, AnyFight, Always };
  enum { Fixed, Free };
  constexpr auto inFight = TriggerType::Battle, ofMenu = TriggerType::Menu;
  // Two functions may have the same key if they never count in the same state: '3' is Skill2 in a
  // fight and UISkill in the city. An id may stand here once, as Find stops at the first.
  static const struct {
    InputEventId id;
    const char *label, *name;
    int32 key, key2, gamepad;
    int32 isFree;
    States states;
    TriggerType type;
  } kBindings[] = {
      {Up, "前", "uiInputSetDesc_MoveForward", 'w', 0, 509, Fixed, Both, inFight},
      {Down, "后", "uiInputSetDesc_MoveBack", 's', 0, 509, Fixed, Both, inFight},
      {Left, "左", "uiInputSetDesc_MoveLeft", 'a', 0, 509, Fixed, Both, inFight},
      {Right, "右", "uiInputSetDesc_MoveRight", 'd', 0, 509, Fixed, Both, inFight},
      {NormalAttack, "普通攻击", "uiInputSetDesc_LightATK", 323, 0, 335, Free, Fight, inFight},
      {HeavyAttack, "重攻击", "uiInputSetDesc_HeavyATK", 324, 0, 341, Free, Fight, inFight},
      {Dodge, "翻滚", "uiInputSetDesc_Dodge", ' ', 0, 330, Free, Fight, inFight},
      {Skill1, "破招", "uiInputSetDesc_Skill01", '1', 0, 332, Fixed, Fight, inFight},
      {Skill2, "大招", "uiInputSetDesc_Skill02", '3', 0, 333, Fixed, Fight, inFight},
      {SkillBS, "切换形态", "uiInputSetDesc_Transform2", 9, 0, 340, Fixed, Fight, inFight},
      {Parry, "格挡", "uiInputSetDesc_Parry", 'q', 0, 334, Free, Fight, inFight},
      {ChangeStyle, "切换流派", "uiInputSetDesc_ChangeStyle", 'x', 0, 338, Free, Fight, inFight},
      {ChangeLockState, "是否锁定怪物视角", "uiInputSetDesc_Skill03", 325, 0, 339, Free, Fight, inFight},
      {SkillXP, "道具1", "uiInputSetDesc_Item01", '2', 0, 331, Fixed, Fight, inFight},
      {SkillGS, "守护灵", "uiGhostDetail", '4', 0, 346, Fixed, Fight, inFight},
      {Submit, "确定", "uiShortcutButton_Submit", 'f', 13, 330, Fixed, Both, ofMenu},
      {ItemPick, "拾取", "uiInputSetDesc_Item02", 'c', 0, 331, Free, Both, ofMenu},
      {BattleMenu, "菜单", "uiShortcutButton_Menu", 27, 0, 337, Fixed, AnyFight, ofMenu},
      {UiKeyV, "按键V", "uiShortcutButton_Help", 27, 0, 330, Fixed, City, ofMenu},
      {UISkip, "下一句", "uiShortcutButton_Skip2", ' ', 0, 330, Fixed, City, ofMenu},
      {Menu, "跳过/回退", "跳过/回退", 27, 0, 336, Fixed, Always, ofMenu},
      {UIShop, "宝库", "UIMainCity_BtnShop", '6', 0, 0, Free, City, ofMenu},
      {UIExchangeShop, "黑市", "UIMainCity_BtnExShop", 'o', 0, 0, Free, City, ofMenu},
      {UITask, "任务", "UIPassportScreen_BtnTask", 't', 0, 0, Free, City, ofMenu},
      {UIRoleInfo, "信息", "UIRoleInfoScreen_RoleInfoTitle", 'h', 0, 0, Free, City, ofMenu},
      {UISkill, "技能", "uiCOGQuickDetailScreen_SkillBtn", '3', 0, 0, Free, City, ofMenu},
      {UIEquip, "装备", "UIMainCity_BtnEquip", '4', 0, 0, Free, City, ofMenu},
      {UIBag, "背包", "NPCFunc416", 'b', 0, 0, Free, City, ofMenu},
      {UICommunicate, "聊天", "NPCFunc410", 'c', 0, 0, Free, City, ofMenu},
      {UIFashion, "时装", "UIMainCity_BtnFashion", 'i', 0, 0, Free, City, ofMenu},
      {UISetting, "设置", "uiBtnSetting_Label", 'u', 0, 0, Free, City, ofMenu},
      {UIMultiplay, "多人游玩", "UIMainCity_BtnMulttplay", 'm', 0, 0, Free, City, ofMenu},
      {UIAdventureBook, "冒险之书", "UIMainCity_BtnBook", 'n', 0, 0, Free, City, ofMenu},
      {UISoulcore, "魂核", "UIMainCity_BtnSoulcore", '2', 0, 0, Free, City, ofMenu},
      {UIHandbook, "图鉴", "uiHandbook_TipHandbook", 'j', 0, 0, Free, City, ofMenu},
      {UIMail, "邮件", "uiMailTitle", 'l', 0, 0, Free, City, ofMenu},
      {UIRank, "排行榜", "UIMainCity_BtnRank", 'r', 0, 0, Free, City, ofMenu},
      {UIGuild, "公会", "uiTTOBS_lbTeam", 'g', 0, 0, Free, City, ofMenu},
      {UIPassport, "通行证", "desc_recommend_func_20", 'e', 0, 0, Free, City, ofMenu},
      {UIActivity, "活动", "UIMainCity_BtnActive", '5', 0, 0, Free, City, ofMenu},
      {UIDrawCard, "抽卡", "UIMainCity_BtnDrawCard", '1', 0, 0, Free, City, ofMenu},
      {UICamp, "阵营", "NPCFunc904", 'v', 0, 0, Free, City, ofMenu},
      {UICalendar, "良辰吉日", "UISetting_LiangChenJiRi", 'z', 0, 0, Free, City, ofMenu},
      {UIRightMenu, "右侧菜单", "UISetting_RightMenu", 'q', 0, 0, Free, City, ofMenu},
      {UIWorldTree, "世界进度", "desc_recommend_func_74", 'y', 0, 0, Free, City, ofMenu},
      {ShowMouse, "显示鼠标", "UISetting_ShowCursor", 308, 0, 334, Free, Both, ofMenu},
      {IntoWorldTree, "进入世界树", "UISetting_EnterWorldTree", 'f', 0, 0, Free, City, ofMenu},
      {ShowRoulette, "按键轮盘", "UISetting_ShowRoulette", 9, 0, 335, Free, City, ofMenu},
      {UISacr, "献祭", "uiSacrifice", 'q', 0, 332, Fixed, Both, ofMenu},
      {UISavi, "救赎", "uiSavior", 'e', 0, 333, Fixed, Both, ofMenu},
      {ChangeHpBar, "血条样式", "血条样式", 'u', 0, 0, Fixed, Fight, inFight},
  };
  static const std::vector<TriggerState> kStates[] = {
      {TriggerState::InBattle},
      {TriggerState::InCity},
      {TriggerState::InBattle, TriggerState::InCity},
      {TriggerState::InBattle, TriggerState::InQTE},
      {TriggerState::InBattle, TriggerState::InCity, TriggerState::InQTE}};
  CustomInputList list;
  // Each call makes new items, so a caller can change its list without touching the keys in use.
  for (auto& b : kBindings)
    list.push_back(
        MakeShared<CustomInputItem>(CustomInputItem{static_cast<int32>(b.id), b.name, b.label, b.key, b.key2, b.gamepad,
                                                    b.isFree == Free, kStates[b.states], b.type}));
  return list;
}

namespace {

// Wraps a number so that it is stored as an object with the field Count.
struct Height {
  int32 Count = 0;
  void Fields(FieldList& f) { f("Count", Count); }
};

// As the account keeps it, with what the keys were by themselves then. The name and the layers' heights are told for
// the reader's sake only.
struct StoredInput {
  CustomInputItem item;
  // In the order of KeysOf. It may be shorter than three or empty, and TakeChoices then takes the
  // stored key as the player's own.
  std::vector<int32> defaults;
  std::string name;
  Height presses, releases;
  void Fields(FieldList& f) {
    // These names are the stored format: under a new name, a value that accounts already hold
    // would no longer be found.
    f("Id", item.Id)("Name", name)("Key", item.Key)("ChineseName", item.ChineseName);
    f("CAction", presses)("CActionUp", releases)("CKey", item.CKey)("CKey2", item.CKey2);
    f("CKeyGamePad", item.CKeyGamePad)("Modifiable", item.Modifiable)("TrStatee", item.TrStatee);
    f("TrType", item.TrType)("Defaults", defaults);
  }
};

// The order here is what "kind" means below: 0 the key, 1 the second key, 2 the gamepad.
// SaveCustomInputs stores the defaults in it too. The pointers lead into the item, which must
// outlive them.
std::vector<int32*> KeysOf(CustomInputItem& item) { return {&item.CKey, &item.CKey2, &item.CKeyGamePad}; }

Shared<CustomInputItem> Find(const CustomInputList& list, int32 id) {
  auto found = std::ranges::find(list, id, &CustomInputItem::Id);
  return found == list.end() ? nullptr : *found;
}

void TakeKeys(const CustomInputList& from, const CustomInputList& to) {
  // The items themselves stay and just their keys change, so whoever shares one sees the new keys.
  // Those that the other list lacks keep theirs.
  for (auto& item : to)
    if (auto own = Find(from, item->Id)) {
      item->CKey = own->CKey;
      item->CKey2 = own->CKey2;
      item->CKeyGamePad = own->CKeyGamePad;
    }
}

// The player may have put other functions on the key of this one. Then it takes a key that they have left, or a free
// one.
void MakeRoom(const CustomInputList& list, CustomInputItem& item, size_t kind) {
  // Say the player has put Dodge on 'x', and ChangeStyle comes with 'x' as its default. Both count
  // in battle, so the key is taken; Dodge has left the space bar, no other modifiable function in
  // battle uses it, and ChangeStyle gets it.
  const auto defaults = CustomInputManager::GetInputsDefault();
  int32& key = *KeysOf(item)[kind];
  std::vector<int32> left;
  bool isTaken = false;
  auto meets = [&](CustomInputItem& other) {
    // Functions meet if they share at least one state; one never meets itself.
    return &other != &item && std::ranges::any_of(item.TrStatee, [&](auto state) { return other.IsFor(state); });
  };
  for (auto& other : list) {
    const int32 now = *KeysOf(*other)[kind], before = *KeysOf(*Find(defaults, other->Id))[kind];
    // A function on its default key doesn't count as being in the way, even on the same key: the
    // table may share keys on purpose.
    if (now == before || !meets(*other)) continue;
    isTaken = isTaken || now == key;
    // Mouse buttons that were left aren't handed on.
    if (before < Keys::MouseLeft || before >= Keys::Gamepad) left.push_back(before);
  }
  if (!isTaken || !key) return;
  // Letters come after the keys that were left, so those are preferred. The search below looks at
  // modifiable functions only, so letters of fixed ones, like w, a, s, d, f, q, e and u, must stay
  // out of this string.
  if (kind == 0)
    for (char letter : std::string_view("rtgvbzxchynjmkilop")) left.push_back(letter);
  const auto free = std::ranges::find_if(left, [&](int32 one) {
    return std::ranges::none_of(
        list, [&](auto& other) { return *KeysOf(*other)[kind] == one && other->Modifiable && meets(*other); });
  });
  // With nothing free the function ends up without a key.
  key = free == left.end() ? 0 : *free;
}

// What the player has chosen himself stays his. All else has the keys of today; those that an update has brought leave
// his alone.
void TakeChoices(std::vector<StoredInput>& stored, const CustomInputList& list) {
  // Gathered first and settled after the loop, because MakeRoom must see the player's choices for
  // the whole list.
  std::vector<std::pair<CustomInputItem*, size_t>> news;
  for (auto& item : list) {
    const auto input = std::ranges::find(stored, item->Id, [](auto& one) { return one.item.Id; });
    const auto keys = KeysOf(*item);
    for (size_t kind = 0; kind < keys.size(); kind++) {
      const int32* own = input == stored.end() ? nullptr : KeysOf(input->item)[kind];
      // A stored key is the player's own if it differs from the default stored with it. Stored 'k'
      // with default 'x' stays 'k'; stored 'x' with default 'x' follows the table, so if that now
      // says 'z', it becomes 'z' and has to find room. A key that he has put back to its default
      // follows later tables as well.
      if (own && (kind >= input->defaults.size() || *own != input->defaults[kind]))
        *keys[kind] = *own;
      else if (!own || *own != *keys[kind])
        news.emplace_back(item.Get(), kind);
    }
  }
  for (auto& [item, kind] : news) MakeRoom(list, *item, kind);
}

}  // namespace

// Stores the list but leaves CustomInputs as it is; SaveCustomInputList does both. Each Id must be
// in the table of defaults, since the result of Find is used unchecked.
void CustomInputManager::SaveCustomInputs(const CustomInputList& list) {
  std::vector<StoredInput> stored;
  const auto now = GetInputsDefault();
  for (auto& item : list) {
    stored.push_back({*item, {}, item->Name(), {presses_.Count()}, {releases_.Count()}});
    // Today's defaults go along with the keys, so that the next load can tell a choice from a
    // default.
    for (int32* key : KeysOf(*Find(now, item->Id))) stored.back().defaults.push_back(*key);
  }
  AccountSystem::Instance()->SetHistoricalKeyStorage(ToJson(stored));
}

CustomInputList CustomInputManager::GetCustomInputList() {
  CustomInputList list = GetInputsDefault();
  const std::string& text = AccountSystem::Instance()->accountData().historical_key_storage();
  if (text.empty()) return list;
  std::string why;
  // If the text can't be read, the defaults are returned untouched.
  if (auto stored = FromJson<std::vector<StoredInput>>(text, &why))
    TakeChoices(*stored, list);
  else
    Console::Error("The keys' bindings can't be read: " + why);
  return list;
}

// The layers of open screens stay as they are.
void CustomInputManager::InitSelf() {
  CustomInputs = GetCustomInputList();
  // Storing at once what was merged renews the stored defaults too, so a changed table is worked
  // in a single time.
  SaveCustomInputs(CustomInputs);
  // An empty layer at the bottom, pushed only if there is none, so that calling this again doesn't
  // pile them up.
  if (presses_.Count() == 0) PushAction("最底层填一层空的事件", {});
}

void CustomInputManager::InitInputs() {
  // This puts new items in place of the old and doesn't raise OnChange. RestoreSettingsInputs also
  // goes back to the defaults, but keeps the items and raises it.
  CustomInputs = GetInputsDefault();
  SaveCustomInputs(CustomInputs);
}

void CustomInputManager::SaveCustomInputList(const CustomInputList& list) {
  SaveCustomInputs(list);
  TakeKeys(list, CustomInputs);
  // Last, so that listeners already read the new keys.
  OnChange();
}

void CustomInputManager::RestoreSettingsInputs() { SaveCustomInputList(GetInputsDefault()); }

Shared<CustomInputItem> CustomInputManager::GetCustomInputByEventId(InputEventId id) const {
  for (auto& item : CustomInputs)
    if (item->Id == static_cast<int32>(id)) return item;
  // Some ids, like ChooseUp and Help, have no entry in the table, so callers must expect null.
  return nullptr;
}

std::string CustomInputManager::KeyCap(InputEventId id) const {
  auto item = GetCustomInputByEventId(id);
  // The second key is never shown: Submit gives the picture for 'f', not for 13.
  return !item || device_ == Device::Touch ? "" : KeyCapOf(IsGamePadInput() ? PadButtonOf(*item) : item->CKey);
}
std::string CustomInputManager::KeyFor(const std::string& label) const {
  for (auto& item : CustomInputs)
    if (item->Key == label)
      if (auto sign = KeySign(KeyCap(static_cast<InputEventId>(item->Id))); !sign.empty()) return sign;
  return GetUIText("uiItsButton");
}

// ---- Layers

void CustomInputManager::PushAction(const std::string& pushKey, Actions actions) {
  presses_.Push(pushKey, std::move(actions));
  // The topmost layer decides whether the cursor is needed, so it is checked after each push or
  // pop of presses. Layers for releases don't affect it.
  CheckMouse();
}
void CustomInputManager::PushActionUp(const std::string& pushKey, Actions actions) {
  releases_.Push(pushKey, std::move(actions));
}
void CustomInputManager::CheckItemStackPush(const std::string& pushKey, Action<> push) const {
  // This looks at the topmost layer only, so one of that name further down doesn't keep push from
  // running.
  if (!CheckTopStackExist(pushKey)) push();
}
void CustomInputManager::CheckItemStackPop(const std::string& pushKey) {
  if (!CheckTopStackExist(pushKey)) return;
  // Takes one layer each off the focus and the presses, so a screen that uses this must have
  // pushed both. Its layer for releases, if it has one, must be popped separately.
  PopCBtnStack();
  PopActionStack();
}
void CustomInputManager::PopActionStack() {
  presses_.Pop();
  CheckMouse();
}
void CustomInputManager::PopActionStack(const std::string& pushKey) {
  presses_.Pop(pushKey);
  CheckMouse();
}
