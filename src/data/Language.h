#pragma once
#include <string>
#include <vector>

// Words of the language table, and the rules for names.
namespace CommonUtil {

std::string GetUIText(const std::string& key, const std::vector<std::string>& args = {});
std::string GetPushText(const std::string& key, const std::vector<std::string>& args = {});
std::string GetUITextWithoutLineBreak(const std::string& key, const std::vector<std::string>& args = {});
std::string GetStringBySecond(int32 seconds);  // a duration in its two largest units

// Whether a role may be called so; the error says why not and is empty otherwise.
bool CheckNameRule(const std::string& name, std::string& error);
std::string FindForbidden(const std::string& name, const char* characters);  // the sentence that tells the first one
int32 GetCharLength(const std::string& text);  // width: 2 for each Chinese character, 1.5 for a capital, 1 for others
int32 NickNameLengthMultiCountry();

// Everything beyond ASCII becomes "?": one for each character, or one for each of its bytes.
std::string Utf_To_Ansi(const std::string& text);
std::string Ansi_To_Utf(const std::string& text);
inline std::string ByteUtf_To_Ansi(const std::string& bytes) { return Utf_To_Ansi(bytes); }
inline std::string ByteAnsi_To_Utf(const std::string& bytes) { return Ansi_To_Utf(bytes); }

}  // namespace CommonUtil

using CommonUtil::GetUIText;
