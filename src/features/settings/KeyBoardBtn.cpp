/*
 * Turns the engine's key numbers into names of key pictures, and those names into the short text
 * printed on a key. A number goes through a table to an enum value, whose name, with two
 * exceptions, is the picture's name; caps listed in keyCaps come before that table. KeySign works
 * from the picture's name alone, so it takes what KeyCapOf returns. Both tables are built at first
 * use and don't change afterwards.
 */
#include "features/settings/KeyBoardBtn.h"

#include "data/Language.h"
#include "engine/input/KeyCaps.h"

const Map<int32, KeyBoardBtn>& keyCode2KeyBoardBtn() {
  using enum KeyBoardBtn;
  // Built once, by the lambda, on the first call; later calls get a reference to the same map.
  static const Map<int32, KeyBoardBtn> kKeys = [] {
    Map<int32, KeyBoardBtn> keys = {{27, Btn_JP_ESC}, {96, Btn_JP_BoLang}};
    // Gives the signs consecutive enum values from first on, so each string must follow the enum's
    // order exactly. In the first row 'q' has index 14, and Btn_JP_1 plus 14 is Btn_JP_Q. A key
    // inserted into the enum within a row shifts all after it.
    auto add = [&](std::string_view signs, KeyBoardBtn first) {
      for (size_t i = 0; i < signs.size(); i++)
        keys[signs[i]] = static_cast<KeyBoardBtn>(static_cast<int32>(first) + static_cast<int32>(i));
    };
    // 282 is F1 and 293 is F12, which needs the twelve to stay side by side in the enum.
    for (int32 i = 0; i < 12; i++) keys[282 + i] = static_cast<KeyBoardBtn>(static_cast<int32>(Btn_JP_F1) + i);
    add("1234567890-=\b\tqwertyuiop[]\\", Btn_JP_1);
    add("asdfghjkl;,\r", Btn_JP_A);
    add("zxcvbnm><", Btn_JP_Z);
    // Left and right Shift, Ctrl and Alt have two numbers but one drawn key, so a key can't be
    // turned back into a single number.
    const std::pair<int32, KeyBoardBtn> others[] = {{'/', Btn_JP_R_Dia},
                                                    {304, Btn_JP_SHIFT},
                                                    {303, Btn_JP_SHIFT},
                                                    {305, Btn_JP_CTR},
                                                    {306, Btn_JP_CTR},
                                                    {307, Btn_JP_ALT},
                                                    {308, Btn_JP_ALT},
                                                    {' ', Btn_JP_SPA},
                                                    {323, Img_JianShu_ShuBiao_Left},
                                                    {324, Img_JianShu_ShuBiao_Rignt},
                                                    {325, Img_JianShu_ShuBiao_Center}};
    for (auto [key, cap] : others) keys[key] = cap;
    // The enum has the gamepad's buttons in another order, so they are listed one by one: 330 is
    // A, 334 is LB, 341 is RT.
    constexpr KeyBoardBtn buttons[] = {A, B, X, Y, LB, RB, back1, Start1, L, R, LT, RT};
    for (int32 i = 0; i < 12; i++) keys[330 + i] = buttons[i];
    constexpr KeyBoardBtn ways[] = {Up, Down, Left, Right};
    for (int32 i = 0; i < 4; i++) keys[346 + i] = ways[i];
    return keys;
  }();
  return kKeys;
}

std::string KeyBoardBtnEnum2String(KeyBoardBtn key) {
  // Two enum values share the comma's picture, and "~" can't stand in an enum name, so these two
  // are translated by hand.
  if (key == KeyBoardBtn::Btn_JP_comma2) return "Btn_JP_comma";
  if (key == KeyBoardBtn::Btn_JP_BoLang) return "Btn_JP_~";
  return NameOf(key);
}

std::string KeyCapOf(int32 keyCode) {
  // A printed cap wins over the table, even for a number that the table knows as well.
  if (auto printed = keyCaps.find(keyCode); printed != keyCaps.end()) return "Btn_JP_" + printed->second;
  auto* key = keyCode2KeyBoardBtn().Find(keyCode);
  return key ? KeyBoardBtnEnum2String(*key) : "";
}

std::string KeySign(const std::string& picture) {
  static const Map<std::string, std::string> kKeys = {{"Btn_JP_ESC", "Esc"},
                                                      {"Btn_JP_TAB", "Tab"},
                                                      {"Btn_JP_SPA", "Space"},
                                                      {"Btn_JP_ENT", "Enter"},
                                                      {"Btn_JP_SHIFT", "Shift"},
                                                      {"Btn_JP_CTR", "Ctrl"},
                                                      {"Btn_JP_ALT", "Alt"},
                                                      {"Btn_JP_BS", "Back"},
                                                      {"Btn_JP_sub", "-"},
                                                      {"Btn_JP_add", "="},
                                                      {"Btn_JP_L_brackets", "["},
                                                      {"Btn_JP_R_brackets", "]"},
                                                      {"Btn_JP_L_Dia", "\\"},
                                                      {"Btn_JP_R_Dia", "/"},
                                                      {"Btn_JP_sem", ";"},
                                                      {"Btn_JP_comma", ","},
                                                      {"Btn_JP_point", "."},
                                                      {"Img_JianShu_ShuBiao_Left", "@uiMouseLeft"},
                                                      {"Img_JianShu_ShuBiao_Center", "@uiMouseMiddle"},
                                                      {"Img_JianShu_ShuBiao_Rignt", "@uiMouseRight"},
                                                      {"back1", "Back"},
                                                      {"Start1", "Start"},
                                                      {"L", "L3"},  // the sticks, pressed
                                                      {"R", "R3"},
                                                      {"Up", "▲"},
                                                      {"Down", "▼"},
                                                      {"Left", "◀"},
                                                      {"Right", "▶"}};
  // Names such as "LB" or "X" are their own sign. "L" and "R" pass this test too, but the table is
  // asked first and makes them "L3" and "R3".
  const bool isPadButton = picture.size() <= 2 && picture.find_first_not_of("ABXYLRT") == std::string::npos;
  std::string cap = kKeys.Or(picture);
  // What follows the seven characters of the prefix is the sign, in capitals: "Btn_JP_w" gives
  // "W", "Btn_JP_F10" gives "F10".
  if (cap.empty() && picture.starts_with("Btn_JP_"))
    for (char c : picture.substr(7)) cap += c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
  if (cap.empty() && isPadButton) cap = picture;
  // An "@" marks a text key, not a sign. It is looked up on each call, because the table is filled
  // only once and would otherwise keep the words of that moment.
  return cap.starts_with('@') ? GetUIText(cap.substr(1)) : cap;
}
