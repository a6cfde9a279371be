#pragma once
#include <string>

#include "lang/Map.h"
#include "lang/NamedEnum.h"

// Keys of a drawn keyboard, then of a gamepad and a mouse.
NAMED_ENUM(KeyBoardBtn, None, Btn_JP_ESC, Btn_JP_F1, Btn_JP_F2, Btn_JP_F3, Btn_JP_F4, Btn_JP_F5, Btn_JP_F6, Btn_JP_F7,
           Btn_JP_F8, Btn_JP_F9, Btn_JP_F10, Btn_JP_F11, Btn_JP_F12, Btn_JP_BoLang, Btn_JP_1, Btn_JP_2, Btn_JP_3,
           Btn_JP_4, Btn_JP_5, Btn_JP_6, Btn_JP_7, Btn_JP_8, Btn_JP_9, Btn_JP_0, Btn_JP_sub, Btn_JP_add, Btn_JP_BS,
           Btn_JP_TAB, Btn_JP_Q, Btn_JP_w, Btn_JP_E, Btn_JP_R, Btn_JP_T, Btn_JP_Y, Btn_JP_U, Btn_JP_I, Btn_JP_O,
           Btn_JP_P, Btn_JP_L_brackets, Btn_JP_R_brackets, Btn_JP_L_Dia, Btn_JP_A, Btn_JP_S, Btn_JP_D, Btn_JP_F,
           Btn_JP_G, Btn_JP_H, Btn_JP_J, Btn_JP_K, Btn_JP_L, Btn_JP_sem, Btn_JP_comma, Btn_JP_ENT, Btn_JP_SHIFT,
           Btn_JP_Z, Btn_JP_X, Btn_JP_C, Btn_JP_V, Btn_JP_B, Btn_JP_N, Btn_JP_M, Btn_JP_point, Btn_JP_comma2,
           Btn_JP_R_Dia, Btn_JP_CTR, Btn_JP_ALT, Btn_JP_SPA, A, B, back1, Down, Up, Left, Right, L, LB, LT, R, RB, RT,
           Start1, X, Y, Img_JianShu_ShuBiao_Left, Img_JianShu_ShuBiao_Center, Img_JianShu_ShuBiao_Rignt);

// The engine's key numbers: which drawn key is it?
const Map<int32, KeyBoardBtn>& keyCode2KeyBoardBtn();
std::string KeyBoardBtnEnum2String(KeyBoardBtn key);  // its picture
std::string KeyCapOf(int32 keyCode);                  // the same for the engine's number; empty: it has none
std::string KeySign(const std::string& picture);      // what stands on it; empty: it is no key
