// Plates that are called by their names.
#include "lang/Map.h"
#include "show/SkinParts.h"

namespace {

using Plates = Map<std::string, SkinPart>;

// Around the icon of an item, by its quality. The better it is, the more gems lie on its edge.
SkinPart Frame(uint32 color, int32 gems) {
  // Positional braces: radius, top, bottom, edge colour, edge width. The tint deepens downwards
  // from alpha 0.05 to 0.32, so that what lies behind shows through, while the edge is opaque, as
  // Rgb gives alpha 1 where none is named. "gray" comes out as radius 8, a faint 0xb9b4a8 fill and
  // a full edge 3 wide. Top, bottom and edge are all of type Color: if SkinPart changed their
  // order, this would still compile and silently swap the looks.
  SkinPart frame{8, Rgb(color, 0.05f), Rgb(color, 0.32f), Rgb(color), 3};
  // Set by name, since the braces above stop at the edge width and the fields of the sign lie
  // between. The count alone doesn't tell a quality: "high_orange" and "green" both have 5,
  // "black" and "pink" both 6, so the colour has to differ. The frames of the turntable pass 0.
  frame.gems = gems;
  return frame;
}

// Lies upon a portrait, which keeps its colours.
SkinPart PortraitFrame(uint32 color, int32 gems) {
  // Built upon Frame, so radius, edge width and gems follow whatever changes there. "frame_watch"
  // gets radius 8, an edge of 0x4fb8c8 that is 3 wide, and 3 gems.
  SkinPart frame = Frame(color, gems);
  // Both ends of the fill go to alpha 0. Frame's tint, up to 0.32 at the bottom, would otherwise
  // lie over the face and colour it. The edge was set from its own opaque colour and isn't touched
  // by this.
  frame.top = frame.bottom = Rgb(color, 0);
  return frame;
}

// A place without a rune. That in it may have the same sign.
SkinPart Hole(const std::string& sign) {
  // After the edge width come the sign and the colour of the sign. The fill is dark at alpha 0.75
  // and the edge weak at 0.3, so an empty place stands back behind a filled one; the sign, at 0.8,
  // is its clearest part. The locked place differs from the open ones in nothing but the sign
  // handed in here.
  return {8, Rgb(0x05080c, 0.75f), Rgb(0x0f1720, 0.75f), Rgb(0x8fa7b8, 0.3f), 1, sign, Rgb(0xa9bccb, 0.8f)};
}

// The same red, green and blue as gold in SkinParts.h, at alpha 0.45. The number is written out
// again, so a new shade of gold has to be entered here too, or the edges of "window" and "disk" no
// longer match the rest. Being constexpr, it is ready before the tables below are built at
// startup.
constexpr Color paleGold = Rgb(0xd8b36a, 0.45f);
// Named fields, as isPage lies beyond the sign, which a page doesn't have; C++ wants the names in
// the order in which SkinPart declares them, and refuses to compile otherwise. Top and bottom are
// equal, so the thin fill of alpha 0.12 has no gradient. The darkness comes from the edge: alpha
// 0.5 and 240 wide, where a card has an edge of 1. "screen" and "memory_town" share this look.
const SkinPart page{.radius = 0,
                    .top = Rgb(0x0a0f14, 0.12f),
                    .bottom = Rgb(0x0a0f14, 0.12f),
                    .edge = Rgb(0x080b0f, 0.5f),
                    .edgeWidth = 240,
                    .isPage = true};
// A lambda called on the spot, so that the copy can be altered and still end up const. It reads
// page while the program starts, and objects of one file are initialized from top to bottom: it
// has to stay below page and above kGrounds, which takes it over.
const SkinPart memory = [] {  // behind who tells of it
  // A copy: colours, radius and isPage stay those of page, and later changes to them reach
  // "memory_king" and "memory_light" as well.
  SkinPart part = page;
  // The one difference: the dark edge reaches 515 inwards instead of 240, more than twice as far.
  part.edgeWidth = 515;
  return part;
}();
// The looks from here to chosen are shared by several names. The tables copy them when they are
// built, so a change here reaches each name that lists the constant: for card that is "bg_right1",
// "ZC_Btn2" and the grounds of the turntable's prizes, among others. Alpha 0.9 lets a little of
// the page through. A single name that should look different needs its own entry in the table, not
// a change here.
const SkinPart card{8, Rgb(0x354859, 0.9f), Rgb(0x2a3a49, 0.9f), line, 1};
// Thinner than card, alpha 0.62 against 0.9, for the second ground of a pair: "bg_tanchuang2"
// beside "bg_tanchuang1", "bg_right2" beside "bg_right1". "panel" has the same colours written out
// with radius 10, and doesn't follow a change made here.
const SkinPart flat{8, Rgb(0x2a3a4a, 0.62f), Rgb(0x1c2833, 0.62f), line, 1};
// Opaque, as no alpha is given for the fill, so letters on it stay readable over any ground.
// "plus", "minus" and the two eyes repeat these two colours by hand, with a sign and the edge of
// line; they have to be changed along with it to stay alike.
const SkinPart button{8, Rgb(0x4a6175), Rgb(0x36495a), Rgb(0x9db4c4, 0.5f), 1};
// Light gold above, darker gold below, and a bright edge, against the grey-blue of button. A
// variable may bear this name because it lives in a namespace; at global scope C++ keeps main for
// the entry of the program, so it can't be moved out of here as it is. "level_open" repeats the
// three colours with radius 27 and a sign.
const SkinPart main{8, Rgb(0xe9c272), Rgb(0xc08a3c), Rgb(0xfff0c8, 0.8f), 1};  // what one should do next
// The resting half of a pair with tabOn. Both have radius 6, so a tab keeps its outline when it is
// switched and merely changes its colours and edge. At alpha 0.85 it is a little see-through,
// where the chosen one is opaque.
const SkinPart tab{6, Rgb(0x223140, 0.85f), Rgb(0x1d2a37, 0.85f), line, 1};
const SkinPart tabOn{6, Rgb(0x4f6b7f), Rgb(0x3a5163), gold, 1.5f};
// A ring to lay over something else: the fill runs from alpha 0 to 0.15, so what is chosen stays
// visible, and the edge is opaque and 2.5 wide. The radius is handed in because a ring has to
// follow the corners of what it surrounds: 17 for "pickWindow" against the 14 of "window".
// "Pic_DaZhao_Selected" does the same by hand, 12 around a place of 10.
SkinPart Chosen(float radius) { return {radius, Rgb(0xffe1a0, 0), Rgb(0xffe1a0, 0.15f), Rgb(0xffe1a0), 2.5f}; }
// Radius 8 is that of card, Frame and Hole, so the ring fits their corners. It appears under
// "pick" and for the chosen places of runes. Beware of the key "chosen" in kControls: that is a
// different look, a filled gold mark of radius 10, and doesn't use this constant.
const SkinPart chosen = Chosen(8);

// What other things stand on.
const Plates kGrounds = {
    {"screen", page},
    {"memory_king", memory},
    {"memory_light", memory},
    {"memory_town", page},
    {"shade", {0, Rgb(0x05080c, 0.62f), Rgb(0x05080c, 0.72f)}},
    {"veil", {8, Rgb(0x05080c, 0.62f), Rgb(0x05080c, 0.72f)}},  // the same, over a single card
    {"header", {0, Rgb(0x0c131b, 0.75f), Rgb(0x0c131b, 0.55f)}},
    {"window", {14, Rgb(0x263545), Rgb(0x17212c), paleGold, 1.5f}},
    {"panel", {10, Rgb(0x2a3a4a, 0.62f), Rgb(0x1c2833, 0.62f), line, 1}},
    {"card", card},
    {"shape", {8, Rgb(0x3d4d59), Rgb(0x1a2129)}},  // behind whatever has one
    {"pic_TuJian_WuPinbg", card},
    {"pic_TuJian_TaoZhuangbg", card},
    {"bg_tanchuang1", card},
    {"bg_tanchuang2", flat},
    {"bg_right1", card},
    {"bg_right2", flat},
    {"stripe", {4, Rgb(0xa8c4d8, 0.06f), Rgb(0xa8c4d8, 0.06f)}},
    {"black_cover", {0, Rgb(0), Rgb(0)}},
    {"field", {6, Rgb(0x0a1016, 0.85f), Rgb(0x111a22, 0.85f), line, 1}},
    {"white", {0, Rgb(0xffffff), Rgb(0xffffff)}},  // over all
    {"line", {0, Rgb(0xd8b36a, 0.35f), Rgb(0xd8b36a, 0.35f)}},
    {"cloister_skills", {0, Rgb(0x2b3560, 0.5f), Rgb(0x11141f, 0.5f)}},
    {"cloister_talents", {0, Rgb(0x2c4a3c, 0.5f), Rgb(0x101815, 0.5f)}},
    {"SZTZ_SettleBG", {6, Rgb(0x0b1118, 0.4f), Rgb(0x0b1118, 0.4f), gold, 1}},  // the next one, framed
    {"UIMask", {6, Rgb(0x0b1118, 0.4f), Rgb(0x0b1118, 0.4f)}},
    {"disk", {235, Rgb(0x2a3a4a, 0.9f), Rgb(0x141d26, 0.9f), paleGold, 3}},
    {"floor", {22, Rgb(0x0a1016, 0.5f), Rgb(0x0a1016, 0.15f)}},
};

// What is pressed or chosen, and marks.
const Plates kControls = {
    {"Img_ShuoMing_BG_1", tabOn},
    {"Img_ShuoMing_BG_2", tab},
    {"pick", chosen},
    {"pickWindow", Chosen(17)},  // fits around one
    {"edge",
     {8, Rgb(0xffffff, 0), Rgb(0xffffff, 0.15f), Rgb(0xffffff), 2.5f}},  // the same, in the colour of its widget
    {"order", Bare("↕", Rgb(0xf2e6cc))},
    {"compare", Bare("⇄", Rgb(0xf2e6cc))},
    {"lowestFirst", Bare("▲", Rgb(0xf2e6cc))},
    {"highestFirst", Bare("▼", Rgb(0xf2e6cc))},
    {"chip", {14, Rgb(0x0b1118, 0.7f), Rgb(0x0b1118, 0.7f), line, 1}},
    {"button", button},
    {"main", main},
    {"tab", tab},
    {"tabOn", tabOn},
    {"choice", {6, Rgb(0xc9d5dd), Rgb(0x9db0bd), Rgb(0xffffff, 0.6f), 1}},  // of several values, below dark letters
    {"pic_RiLi_Week", tab},
    {"pic_RiLi_Week2", tabOn},
    {"Btn_Select2", tab},
    {"Btn_Select3", tabOn},
    {"HD_Tip_WXZ", tab},
    {"HD_Tip_XZ", tabOn},
    {"HD_Btn_No", button},
    {"GQ_BtnHui", button},
    {"Btn_Red", main},
    {"pic_TuiJian", main},
    {"HD_Btn_Previous", {10, Rgb(0x3a4a59), Rgb(0x2b3844), line, 1, "◀", Rgb(0xf2e6cc)}},
    {"HD_Btn_Next", {10, Rgb(0x3a4a59), Rgb(0x2b3844), line, 1, "▶", Rgb(0xf2e6cc)}},
    {"close", {10, Rgb(0x3a4a59), Rgb(0x2b3844), line, 1, "✕", Rgb(0xf2e6cc)}},
    {"back", {10, Rgb(0x3a4a59), Rgb(0x2b3844), line, 1, "◀", Rgb(0xf2e6cc)}},
    {"help", {16, Rgb(0x3a4a59), Rgb(0x2b3844), line, 1, "?", Rgb(0xf2e6cc)}},
    {"plus", {8, Rgb(0x4a6175), Rgb(0x36495a), line, 1, "+", Rgb(0xf2e6cc)}},
    {"minus", {8, Rgb(0x4a6175), Rgb(0x36495a), line, 1, "−", Rgb(0xf2e6cc)}},
    {"flash", {22, Rgb(0xffe1a0, 0.12f), Rgb(0xffe1a0, 0.05f), Rgb(0xffe9b8, 0.95f), 80}},
    {"dot", {10, Rgb(0xff6a55), Rgb(0xd83a2c), Rgb(0xffffff), 2}},                                   // something waits
    {"icon_attack", {8, Rgb(0xff6a55), Rgb(0xd83a2c), Rgb(0xffffff, 0.7f), 1, "!", Rgb(0xffffff)}},  // he strikes
    {"chosen", {10, Rgb(0xffe1a0), gold}},  // of several pages, or a tick
    {"Pic_LiuChang",
     {8, Rgb(0x8fe08f), Rgb(0x4f9c5a), Rgb(0xffffff, 0.7f), 1, "✔", Rgb(0x1b1a1c)}},  // how full a server is
    {"Pic_HuoBao", {8, Rgb(0xffc45a), Rgb(0xd8902c), Rgb(0xffffff, 0.7f), 1, "≡", Rgb(0x1b1a1c)}},
    {"Pic_YongJi", {8, Rgb(0xff6a55), Rgb(0xd83a2c), Rgb(0xffffff, 0.7f), 1, "!", Rgb(0x1b1a1c)}},
    {"Pic_WeiHu", {8, Rgb(0x8a949c), Rgb(0x5a646c), Rgb(0xffffff, 0.5f), 1, "✕", Rgb(0x1b1a1c)}},
    {"Icon_Eye", {8, Rgb(0x4a6175), Rgb(0x36495a), line, 1, "abc", Rgb(0xf2e6cc)}},
    {"Icon_EyeOff", {8, Rgb(0x4a6175), Rgb(0x36495a), line, 1, "***", Rgb(0xf2e6cc)}},
    {"Img_Waiting", {32, Rgb(0x0b1118, 0.8f), Rgb(0x0b1118, 0.8f), gold, 2, "↻", Rgb(0xffe9b8)}},
    {"click_ring", {999, Rgb(0xffffff, 0), Rgb(0xffffff, 0), Rgb(0xffe9b8), 3}},
    {"Pic_Arrow1", Bare("▲", Rgb(0x8fe08f))},
    {"Pic_Arrow2", Bare("▼", Rgb(0xff8a70))},
    {"Img_Tips_New", Bare("✹", Rgb(0xffd060))},
    {"Pic_Add", Bare("+", Rgb(0xd8b36a))},
    {"Pic_Lock", Bare("🔒", Rgb(0xc7c0b0))},
    {"worn", {12, Rgb(0x5fb878), Rgb(0x3f8f5c), Rgb(0xffffff, 0.6f), 1, "✔", Rgb(0xffffff)}},
    {"glowRing", {56, Rgb(0xffffff, 0.9f), Rgb(0xffffff, 0.5f)}},
    {"glow", {2, Rgb(0xffe1a0, 0.9f), Rgb(0xd8b36a, 0.9f)}},
    {"lock", {6, Rgb(0x0a1016, 0.7f), Rgb(0x0a1016, 0.7f), line, 1, "🔒", Rgb(0xc7c0b0)}},
    {"rolled", {6, Rgb(0x0a1016, 0.7f), Rgb(0x0a1016, 0.7f), line, 1, "⚄", Rgb(0x99ccff)}},  // one of its affixes
    {"star", Bare("★", Rgb(0xffd060))},
    {"star_spark", Bare("✦", Rgb(0xffe1a0))},
    {"arrow", Bare("▶", Rgb(0xf2e6cc))},
    {"pointer", Bare("➤", Rgb(0xf2e6cc))},
    {"arrow_left", Bare("◀", Rgb(0xf2e6cc))},
    {"arrow_down", Bare("▼", Rgb(0xf2e6cc))},
    {"pic_CurCamp", {12, Rgb(0x5fb878), Rgb(0x3f8f5c), Rgb(0xffffff, 0.6f), 1, "✔", Rgb(0xffffff)}},
    {"ZC_Btn2", card},  // archives
    {"ZC_Btn3", {8, Rgb(0x4f6b7f), Rgb(0x3a5163), gold, 2}},
    {"Role_ZY2", Bare("⚔", Rgb(0xffffff))},
    {"CD_IconAdd", Bare("+", Rgb(0xffffff))},
};

// Around items, runes and portraits.
const Plates kFrames = {
    {"icon_Ti_Light1", chosen},  // a chosen place for a rune
    {"icon_Liu_Light1", chosen},
    {"icon_Ling_Light1", chosen},
    {"icon_Yuan_Light1", chosen},
    {"icon_Ti_Add_JiHuo", chosen},  // one whose rune a word waits for
    {"icon_Liu_Add_JiHuo", chosen},
    {"icon_Ling_Add_JiHuo", chosen},
    {"icon_Yuan_Add_JiHuo", chosen},
    {"icon_Ti_Add", Hole("⚔")},
    {"icon_Liu_Add", Hole("☗")},
    {"icon_Ling_Add", Hole("♥")},
    {"icon_Yuan_Add", Hole("✚")},
    {"icon_Yuan_Lock", Hole("🔒")},
    {"gray", Frame(0xb9b4a8, 1)},
    {"blue", Frame(0x5ea3c9, 2)},
    {"purple", Frame(0xa862d8, 3)},
    {"orange", Frame(0xe8903a, 4)},
    {"high_orange", Frame(0xff7a2a, 5)},
    {"green", Frame(0x5fb878, 5)},
    {"black", Frame(0xd8503f, 6)},
    {"gold", Frame(0xf2cf5a, 7)},
    {"pink", Frame(0xf07aa8, 6)},
    {"pick_LvFrame", {9, Rgb(0x0b1118, 0.9f), Rgb(0x0b1118, 0.9f), paleGold, 1}},
    {"frame_watch", PortraitFrame(0x4fb8c8, 3)},
    {"frame_watch_LvFrame", {9, Rgb(0x0b1118, 0.9f), Rgb(0x0b1118, 0.9f), Rgb(0x4fb8c8), 1.5f}},
    {"frame_laurels", PortraitFrame(0xf2cf5a, 6)},
    {"frame_laurels_LvFrame", {9, Rgb(0x0b1118, 0.9f), Rgb(0x0b1118, 0.9f), Rgb(0xf2cf5a), 1.5f}},
    {"pic_ZhuanPan_ZhiZhen",
     {13, Rgb(0xffe1a0), gold, Rgb(0x33210d, 0.6f), 1}},  // of the turntable: its needle, frames
    {"pic_ZhuanPan_ZhiZhen2", {13, Rgb(0xffe1a0), gold, Rgb(0x33210d, 0.6f), 1}},
    {"pic_ZhuanPan_ZhuanPanpic4", Frame(0xe8903a, 0)},  // its prize has the gems
    {"pic_ZhuanPan_ZhuanPanpic5", Frame(0xa862d8, 0)},
    {"pic_ZhuanPan_ZhuanPanpic6", Frame(0x5ea3c9, 0)},
    {"pic_ZhuanPan_ZiSePinZhi", card},
    {"pic_ZhuanPan_HuangSePinZhi", card},
    {"pic_WeiZhuangBei", {4, Rgb(0, 0), Rgb(0, 0), Rgb(0xf2e6cc, 0.4f), 1}},
    {"pic_ZhuangBei", {4, Rgb(0xffe1a0), Rgb(0xd8b36a), Rgb(0xffe1a0), 1}},
    {"Pic_huode_Icon_Bai", Bare("◆", Rgb(0xc2c3bb))},  // beside what has been found
    {"Pic_huode_Icon_Lan", Bare("◆", Rgb(0x70b7c6))},
    {"Pic_huode_Icon_Blue", Bare("◆", Rgb(0x218ceb))},
    {"Pic_huode_Icon_Zi", Bare("◆", Rgb(0xc169ef))},
    {"Pic_huode_Icon_Cheng", Bare("◆", Rgb(0xf99432))},
    {"Pic_huode_Icon_Lv", Bare("◆", Rgb(0x2ebd60))},
    {"Pic_huode_Icon_Hong", Bare("◆", Rgb(0xe82f21))},
    {"Pic_huode_Icon_Huang", Bare("◆", Rgb(0xf99432))},
    {"Clothe_PinZhiFrame_Zi", Frame(0xa862d8, 3)},
    {"Clothe_PinZhiFrame_Cheng", Frame(0xe8903a, 4)},
};

// In a fight.
const Plates kFight = {
    {"Btn_skill", {999, Rgb(0x0b1118, 0.8f), Rgb(0x0b1118, 0.8f), line, 1}},  // behind a move
    {"pic_TuanBen_BuffBG", {8, Rgb(0x6b3a3a), Rgb(0x3f2224), line, 1}},  // behind the rules of a fight, those for foes
    {"pic_TuanBen_BuffBG2", {8, Rgb(0x35647a), Rgb(0x1f3d4c), line, 1}},
    {"bar", {5, Rgb(0x0a1016, 0.9f), Rgb(0x141d26, 0.9f), line, 1}},
    {"barFill", {5, Rgb(0x7fd0c0), Rgb(0x3f9c93)}},
    {"Pic_bar_WeiJiHuo", {5, Rgb(0xc9a6f0), Rgb(0x8a5cc4)}},  // an element gathers
    {"Pic_bar_JiHuo", {5, Rgb(0xff9a62), Rgb(0xd04a2c)}},     // and has hold of him
    {"Img_ShuXing_Bing", {3, Rgb(0x9fe8ff), Rgb(0x4fa8d0)}},  // what is left of a foe's shield, by its element
    {"Img_ShuXing_Huo", {3, Rgb(0xffb05c), Rgb(0xd8602c)}},
    {"Img_ShuXing_Du", {3, Rgb(0xa8e088), Rgb(0x5a9c4a)}},
    {"Img_ShuXing_Dian", {3, Rgb(0xffe98a), Rgb(0xc8a040)}},
    {"fill", {5, Rgb(0xffffff), Rgb(0xb8b8b8)}},
    {"cooling", {999, Rgb(0xffffff), Rgb(0xffffff)}},  // over a round button
    {"hpFill", {5, Rgb(0xe2503f), Rgb(0xa52b20)}},
    {"screen_edge", {0, Rgb(0xffffff), Rgb(0xffffff, 0)}},
    {"pic_blood_01", {90, Rgb(0x9c0f0a, 0.8f), Rgb(0x5c0604, 0.25f)}},
    {"pic_blood_02", {70, Rgb(0x8c0c08, 0.75f), Rgb(0x6c0805, 0.3f)}},
    {"pic_blood_03", {55, Rgb(0xa8140c, 0.7f), Rgb(0x4c0503, 0.25f)}},
    {"pic_dead_01", {0, Rgb(0xb01810, 0), Rgb(0xb01810, 0), Rgb(0xb01810, 0.45f), 44}},  // the less health, the broader
    {"pic_dead_02", {0, Rgb(0xb01810, 0), Rgb(0xb01810, 0), Rgb(0xb01810, 0.55f), 62}},
    {"pic_dead_03", {0, Rgb(0xc81a10, 0), Rgb(0xc81a10, 0), Rgb(0xc81a10, 0.65f), 80}},
    {"pic_mp_few", {0, Rgb(0x4f8fff, 0), Rgb(0x4f8fff, 0), Rgb(0x4f8fff, 0.6f), 80}},
    {"stick_area", {95, Rgb(0x0b1118, 0.35f), Rgb(0x0b1118, 0.35f), Rgb(0xffffff, 0.5f), 2}},
    {"stick", {42, Rgb(0xffffff, 0.75f), Rgb(0xd0d8de, 0.75f)}},
    {"Icon_ELECTRIC", {8, Rgb(0x7c6a36), Rgb(0x4d4120), line, 1, "⚡", Rgb(0xffe98a)}},
    {"Icon_FIRE", {8, Rgb(0x9a4f2c), Rgb(0x5c2a16), line, 1, "♨", Rgb(0xffd9a8)}},
    {"Icon_ICE", {8, Rgb(0x4f8fae), Rgb(0x28526a), line, 1, "❄", Rgb(0xe4fbff)}},
    {"Icon_POISON", {8, Rgb(0x4f8a52), Rgb(0x28502c), line, 1, "☘", Rgb(0xd8ffd0)}},
    {"Icon_PHYSICS", {8, Rgb(0x5a6b78), Rgb(0x38444e), line, 1, "⚔", Rgb(0xffffff)}},
};

// Places and leaves of skills, and their styles.
const Plates kSkills = {
    {"Pic_ShengJi1", tabOn},
    {"Pic_ShengJi2", {0, gold, gold}},
    {"Pic_ShengJi5", {0, Rgb(0x5a6b78), Rgb(0x5a6b78)}},
    {"Pic_ShengJi6", tab},
    {"Pic_MosaicSlot_1", {10, Rgb(0x2a3a4a), Rgb(0x1c2833), gold, 1.5f}},
    {"Pic_MosaicSlot_2", {10, Rgb(0x141d26), Rgb(0x101821), line, 1}},
    {"Pic_MosaicSlot_3", {10, Rgb(0x33475a), Rgb(0x223140), line, 1.5f}},
    {"Pic_MosaicSlot_4", {10, Rgb(0x2a3a4a), Rgb(0x1c2833), line, 1.5f}},
    {"Pic_PuTong", {10, Rgb(0x4f6b7f), Rgb(0x3a5163), gold, 2}},
    {"Pic_MosaicSlot_5", {32, Rgb(0x2a3a4a), Rgb(0x1c2833), line, 1.5f}},
    {"Pic_MosaicSlot_6", {12, Rgb(0x4a3a2a), Rgb(0x332818), gold, 2}},
    {"Pic_DaZhao", {10, Rgb(0x4a3a2a), Rgb(0x332818), gold, 2}},
    {"Img_Skill_TFS_Frame", {36, Rgb(0x2a3a4a), Rgb(0x1c2833), line, 1.5f}},
    {"Pic_DaZhao_Selected", {12, Rgb(0xffe1a0, 0), Rgb(0xffe1a0, 0.15f), Rgb(0xffe1a0), 2.5f}},
    {"Img_Skill_TFS_Frame_Choose", {40, Rgb(0xffe1a0, 0), Rgb(0xffe1a0, 0.15f), Rgb(0xffe1a0), 2.5f}},
    {"Txt_VOID", Bare("@job_1003", gold)},
    {"Txt_Assassin", Bare("@job_1004", gold)},
    {"pic_JiNeng_Gunner", Bare("@job_1007", gold)},
    {"Txt_Gale", Bare("@job_1009", gold)},
    {"Txt_Needle", Bare("@job_1010", gold)},
    {"pic_JiNeng_Ranger", Bare("@job_1006", gold)},
};

// Levels, modes, and whom one meets there.
const Plates kLevels = {
    {"god_frost", {10, Rgb(0x4f93b5), Rgb(0x173247), Rgb(0x9fe8ff), 1.5f, "❄", Rgb(0xe4fbff)}},
    {"god_fire", {10, Rgb(0xb5562f), Rgb(0x43170f), Rgb(0xffb05c), 1.5f, "♨", Rgb(0xffe9c0)}},
    {"god_thunder", {10, Rgb(0x7a5cb8), Rgb(0x251a45), Rgb(0xd7b8ff), 1.5f, "⚡", Rgb(0xf6ecff)}},
    {"boss_bramble", {10, Rgb(0x5f8a4a), Rgb(0x1f3318), Rgb(0xc8e8a0), 1.5f, "☘", Rgb(0xf0ffd8)}},
    {"boss_thorns", {10, Rgb(0x8a6a3a), Rgb(0x35240f), Rgb(0xffd890), 1.5f, "⚔", Rgb(0xfff0d0)}},
    {"boss_briar_king", {10, Rgb(0x8c4450), Rgb(0x33131b), Rgb(0xffb0a0), 1.5f, "♛", Rgb(0xffe6d8)}},
    {"boss_ferryman", {10, Rgb(0x5f8f78), Rgb(0x1a3329), Rgb(0xc4f0d8), 1.5f}},
    {"boss_bellringer", {10, Rgb(0x3f7a96), Rgb(0x142c3c), Rgb(0xb8e6ff), 1.5f}},
    {"boss_lampkeeper", {10, Rgb(0x56609a), Rgb(0x1a1e3a), Rgb(0xd0d8ff), 1.5f}},
    {"boss_pilot", {10, Rgb(0x3f8a8c), Rgb(0x123438), Rgb(0xb8fff4), 1.5f}},
    {"boss_wheelman", {10, Rgb(0x6a7f8a), Rgb(0x222d34), Rgb(0xd8ecf8), 1.5f}},
    {"boss_sluicemaster", {10, Rgb(0xb0704a), Rgb(0x40241a), Rgb(0xffd0a8), 1.5f}},
    {"boss_keeper", {10, Rgb(0x7a96a8), Rgb(0x2a3a48), Rgb(0xe4f4ff), 1.5f}},
    {"boss_unknown", {10, Rgb(0x4a3f78), Rgb(0x14101f), Rgb(0xb8a6ff), 1.5f, "?", Rgb(0xe6dcff)}},
    {"place_harbour", {14, Rgb(0x3f6d8c), Rgb(0x16303f), Rgb(0xbfe4ff), 1.5f, "⚓", Rgb(0xe8f6ff)}},
    {"place_shore", {14, Rgb(0x4f9c93), Rgb(0x16393a), Rgb(0xc0fff0), 1.5f, "≈", Rgb(0xe4fff8)}},
    {"place_tower", {14, Rgb(0x5a5f8f), Rgb(0x1c1e38), Rgb(0xd0d4ff), 1.5f, "♜", Rgb(0xeceeff)}},
    {"lore_unknown", {14, Rgb(0x3a4a59), Rgb(0x1a232d), line, 1.5f, "?", Rgb(0xc7c0b0)}},
    {"lore_tide", {14, Rgb(0x3f7f7b), Rgb(0x1c4a52), Rgb(0xd0fff4), 1.5f, "≈", Rgb(0xe4fff8)}},
    {"lore_cores", {14, Rgb(0x6a4f8f), Rgb(0x2a1c3f), Rgb(0xe0ccff), 1.5f, "❖", Rgb(0xf4ecff)}},
    {"lore_maren", {14, Rgb(0x8a6a4a), Rgb(0x35261a), Rgb(0xffe0b8), 1.5f}},
    {"lore_gorran", {14, Rgb(0x6a7a4a), Rgb(0x262e1a), Rgb(0xe8ffb8), 1.5f}},
    {"Pic_Rank_1", {22, Rgb(0xf5d47a), Rgb(0xc08a3c), Rgb(0xfff0c8), 2, "1", Rgb(0x33210d)}},
    {"Pic_Rank_2", {22, Rgb(0xdbe3e9), Rgb(0x8d9aa5), Rgb(0xffffff), 2, "2", Rgb(0x26323c)}},
    {"Pic_Rank_3", {22, Rgb(0xdd9f70), Rgb(0x8a5434), Rgb(0xffdcc0), 2, "3", Rgb(0x33180a)}},
    {"first_clear", {5, gold, Rgb(0xc08a3c), Rgb(0, 0), 0, "@sign_first_clear", Rgb(0x33210d)}},
    {"Img_Arena_logo", {32, Rgb(0x4a3a2a), Rgb(0x332818), gold, 2, "⚔", gold}},
    {"Icon_Arena_Attack", {16, Rgb(0x8c4450), Rgb(0x47202a), gold, 1.5f, "⚔", Rgb(0xffd9c8)}},
    {"Icon_Arena_Defense", {16, Rgb(0x3f6d8c), Rgb(0x1f3a4d), gold, 1.5f, "♜", Rgb(0xd9ecff)}},
    {"Img_Arena_Victory", {8, gold, Rgb(0x8a5f24), Rgb(0xfff0c8), 1.5f, "♛", Rgb(0x33210d)}},
    {"Img_Arena_Faild", {8, Rgb(0x4f5a64), Rgb(0x262d34), line, 1.5f, "⚐", Rgb(0xc7c0b0)}},
    {"Img_Arena_Hurry", {8, Rgb(0x8c3a2a, 0.9f), Rgb(0x57221a, 0.9f), Rgb(0xffb05c), 1.5f, "!", Rgb(0xffe2b0)}},
    {"world_unknown", {38, Rgb(0x0b1118, 0.85f), Rgb(0x0b1118, 0.85f), line, 1.5f}},
    {"level_back", {31, Rgb(0x3a6a70), Rgb(0x1f434e), gold, 2}},
    {"level_next", {31, Rgb(0x3a6a70), Rgb(0x1f434e), gold, 2, "⚔", gold}},  // while level_open over it has faded
    {"level_area", {27, Rgb(0x5b8f8a), Rgb(0x2d5560), Rgb(0xffffff, 0.25f), 1, "⚔", Rgb(0xfff4dc)}},
    {"level_open", {27, Rgb(0xe9c272), Rgb(0xc08a3c), Rgb(0xfff0c8, 0.8f), 1, "⚔", Rgb(0x33210d)}},
    {"level_done", {27, Rgb(0x5b8f8a), Rgb(0x2d5560), Rgb(0xffffff, 0.25f), 1, "✔", Rgb(0xfff4dc)}},
    {"level_locked", {27, Rgb(0x5b8f8a), Rgb(0x2d5560), Rgb(0xffffff, 0.25f), 1, "🔒", Rgb(0xfff4dc)}},
    {"level_node", {11, Rgb(0x0b1118, 0.8f), Rgb(0x0b1118, 0.8f), Rgb(0x8fa7b8, 0.7f), 1.5f}},
    {"level_mark", {6, Rgb(0xffe1a0), gold}},
    {"Img_Hall_Rank",
     {8, Rgb(0x4a3f78), Rgb(0x241f45), line, 1, "♜", Rgb(0xd9ccff, 0.9f)}},  // modes for several players
    {"Img_Hall_Pvp", {8, Rgb(0x8c4450), Rgb(0x47202a), line, 1, "⚔", Rgb(0xffd9c8, 0.9f)}},
    {"Img_Hall_DRTB", {8, Rgb(0x3f7a6a), Rgb(0x1c3f3a), line, 1, "⚑", Rgb(0xd0ffe8, 0.9f)}},
    {"Img_Hall_YZSL", {8, Rgb(0x8a6a3a), Rgb(0x473418), line, 1, "♛", Rgb(0xffe9b8, 0.9f)}},
    {"icon_XY", {16, Rgb(0x4f8f6a), Rgb(0x2b5a44), gold, 1.5f, "I", Rgb(0xfff4dc)}},
    {"icon_GH", {16, Rgb(0x8a5a3a), Rgb(0x5a3420), gold, 1.5f, "II", Rgb(0xfff4dc)}},
    {"icon_ZH", {16, Rgb(0x8c4450), Rgb(0x57222e), gold, 1.5f, "III", Rgb(0xfff4dc)}},
    {"hard_mode_2", {16, Rgb(0x1c2833, 0.9f), Rgb(0x0b1118, 0.9f), Rgb(0x96cef1), 1.5f, "I", Rgb(0x96cef1)}},
    {"hard_mode_3", {16, Rgb(0x1c2833, 0.9f), Rgb(0x0b1118, 0.9f), Rgb(0xd796f1), 1.5f, "II", Rgb(0xd796f1)}},
    {"hard_mode_4", {16, Rgb(0x1c2833, 0.9f), Rgb(0x0b1118, 0.9f), Rgb(0xedcf84), 1.5f, "III", Rgb(0xedcf84)}},
    {"hard_mode_5", {16, Rgb(0x1c2833, 0.9f), Rgb(0x0b1118, 0.9f), Rgb(0xeea99d), 1.5f, "IV", Rgb(0xeea99d)}},
    {"hard_mode_6", {16, Rgb(0x1c2833, 0.9f), Rgb(0x0b1118, 0.9f), Rgb(0xffebbb), 1.5f, "V", Rgb(0xffebbb)}},
    {"icon_GuaJi_Kong", {20, Rgb(0x2a3a4a), Rgb(0x1c2833), line, 1, "○", Rgb(0xc7c0b0)}},
    {"icon_GuaJi_Ban", {20, Rgb(0x4a6175), Rgb(0x36495a), gold, 1, "◐", Rgb(0xffe1a0)}},
    {"icon_GuaJi_Man", {20, Rgb(0xe9c272), Rgb(0xc08a3c), Rgb(0xfff0c8), 1.5f, "●", Rgb(0x33210d)}},
    {"Camp_1", {8, Rgb(0x3f7f7b), Rgb(0x1c4a52), gold, 1.5f, "≈", Rgb(0xd0fff4)}},
    {"Camp_2", {8, Rgb(0xa0552f), Rgb(0x4f2318), gold, 1.5f, "♨", Rgb(0xffe2b0)}},
    {"Camp_3", {8, Rgb(0x737f8a), Rgb(0x3a434c), gold, 1.5f, "♜", Rgb(0xf4f0e6)}},
    {"archive_mode_0", {8, Rgb(0x3f7f7b), Rgb(0x1c4a52), line, 1, "@OrdinaryMode", Rgb(0xd0fff4)}},
    {"archive_mode_1", {8, Rgb(0x8a6a3a), Rgb(0x473418), line, 1, "@DifficultMode", Rgb(0xffe9b8)}},
    {"archive_mode_2", {8, Rgb(0x8c4450), Rgb(0x47202a), line, 1, "@NightmareMode", Rgb(0xffd9c8)}},
    {"archive_mode_3", {8, Rgb(0x4a3f78), Rgb(0x241f45), line, 1, "@AbyssalMode", Rgb(0xd9ccff)}},
};

}  // namespace

// Looks a picture up in the tables above, by its exact name: "tab" doesn't find "tabOn". The
// pointer leads into a table, so the caller neither owns nor changes the plate, and it stays good
// as long as the program runs. The tables are built during startup; the initializer of a global in
// another file mustn't call this, since the order between files isn't fixed.
const SkinPart* PlateOf(const std::string& picture) {
  // Tables are asked in this order and the first hit wins, so a name entered in two of them would
  // get the look of the earlier one. "gray" is found in the third, kFrames; "level_done" misses
  // five times and comes from kLevels with radius 27. A new table has to be added to this list as
  // well, or its plates are never found.
  for (auto* plates : {&kGrounds, &kControls, &kFrames, &kFight, &kSkills, &kLevels})
    if (auto* plate = plates->Find(picture)) return plate;
  // No plate is an ordinary answer, not an error: callers have to test for null before they read
  // the plate.
  return nullptr;
}
