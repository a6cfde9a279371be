/*
 * Defines picture ids as text constants. Most are their own identifier turned into text by a
 * macro, so renaming one changes the id. Those written out in full have a text that differs from
 * the constant's name.
 */
#pragma once

// Ids of the pictures that differ by language.
namespace UIPictureConst {

// Being inline, each array is one object in the whole program, however many sources include it.
#define KEY(name) inline constexpr char name[] = #name
KEY(bg_UP);
KEY(pic_PuTong);
KEY(pic_XiYou);
KEY(pic_ShiShi);
KEY(pic_ChuanShuo);
KEY(Img_Tips_New);
KEY(bg_Shop_YueKa_ZhouKa);
KEY(bg_Shop_YueKa_YueKa);
KEY(pic_Shop_YueKa_ZKtext);
KEY(pic_Shop_YueKa_YKtext);
KEY(Title_Activity_QYLZ);
KEY(Title_Activity_QYLZPop);
KEY(Pic_Get);
KEY(Title_Activity_7DAYS);
KEY(Button_Txt_SRSJ);
KEY(pic_HunHe_QueRenHeHun);
KEY(pic_HunHe_QueRenJinJie);
KEY(pic_HunHe_QueRenJueXing);
KEY(pic_HunHe_QueRenTuPo);
KEY(pic_JiBan);
KEY(pic_HunJi);
// The text ends in a space, which the macro couldn't give: turning a name into text drops spaces
// around it.
inline constexpr char SoulcoreBtn_HH[] = "SoulcoreBtn_HH ";
KEY(Btn_Activity_7DAYS_Available);
KEY(pic_ShouChong_Text);
KEY(pic_ShouChong_ShouChongHeLi);
// The space inside the id can't be part of an identifier, so the text is written out.
inline constexpr char Btn_CJJS[] = "Btn _CJJS";
KEY(pic_CurCamp);
KEY(pic_Success);
KEY(pic_Failed);
// Ids begin with "pic_" or "Pic_", and the capitals count in a comparison of texts.
KEY(Pic_XY);
KEY(Pic_GH);
KEY(Pic_ZH);
KEY(Pic_Left_BiaoTi);
KEY(Pic_right_BiaoTi);
KEY(Btn_TXZ_GuSgen);
KEY(Btn_TXZ_Get);
KEY(Pic_Up);
KEY(Pic_new);
KEY(Img_Day);
KEY(Img_TiaoZhan);
KEY(Btn_PlayHall_Task_Get);
KEY(Btn_PlayHall_Task_Go);
KEY(Txt_PlayHall_Hall);
KEY(pic_QingWuQi);
KEY(pic_ZhongWuQi);
KEY(Pic_Title_JY);
KEY(Button_Txt_YJSJ);
KEY(Button_Txt_TH);
KEY(Button_Txt_CZ);
KEY(Button_Txt_SJ);
KEY(Button_Txt_HunHe);
KEY(Button_Txt_XX);
KEY(Button_Txt_FJ);
KEY(pic_YiShenQing);
KEY(Img_Activity_QYLZ_JiHuo);
KEY(Title_ZUDE);
KEY(Title_ZUDE_2);
KEY(pic_TuiJian);
KEY(pic_Rank_ShouTong);
KEY(pic_Txt_Immune);
// For these four the id has a name quite unlike the constant's.
inline constexpr char pic_pvp_faild[] = "Img_Arena_Faild";
inline constexpr char pic_pvp_Victory[] = "Img_Arena_Victory";
inline constexpr char pic_pvp_RewardLogo[] = "Img_Arena_logo";
inline constexpr char pic_pvp_helpTips[] = "Pic_kezhi";
KEY(Img_GSGD_XinSaiJiKaiQi);
#undef KEY

}  // namespace UIPictureConst
