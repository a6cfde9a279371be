#pragma once
#include <functional>
#include <string_view>

// Unpacks data in the old LZMA layout (properties, length, stream), piece by piece. `read` gives the next piece of the
// packed bytes, an empty one at their end. Damaged or cut data is given up; what was written before stays written.
void UnpackLzma(const std::function<std::string_view()>& read, const std::function<void(std::string_view)>& write);
