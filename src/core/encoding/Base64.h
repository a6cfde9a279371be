#pragma once
#include <string>
#include <string_view>

// Standard alphabet, padded, without line breaks. Blanks are skipped in reading; what else is wrong gives the step up.
std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);
