#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Files and folders, and the table files that the server pushes. Unless it says otherwise an operation ignores an empty
// name, and a failure is only logged.
namespace LuaFileUtil {

using Names = std::vector<std::string>;

std::string FormatPath(std::string path);  // slashes instead of backslashes
std::string ToOneUpper(std::string text);  // its first letter
void CreateDirectory(const std::string& path);
void CreateDirectoryByFile(const std::string& file);  // the folder it stands in
bool PathExist(const std::string& path);
bool FileExist(const std::string& file);

// Whole files; readers see the old content or the new one.
void CreateFile(const std::string& fileName, std::string_view content, bool bom = false);
void CreateFile(const std::string& fileName, std::string_view content, bool bom, const Names& folders);
std::optional<std::string> GetFileBuffer(const std::string& fileName);
std::optional<std::string> GetFileString(const std::string& fileName);  // a text, without the mark below
std::string_view WithoutByteOrderMark(std::string_view text);

// Patterns know "*" and "?". Folders and files come in the order of their names, each folder's own before those below.
void GetFileList(const std::string& folder, std::string_view pattern, Names& folders, Names& files, bool recursive);

void DeleteFile(const std::string& fileName);
void DeleteFile(const std::string& fileName, const Names& folders);
// These go with their folder; a failure reaches the caller, as when something else is left in it. A folder with a file
// to keep stays; `keep` holds paths below the source folder: "/a/b.txt".
void DeleteFiles(const std::string& folder, std::string_view pattern, bool recursive);
void DeleteFiles(const std::string& folder, std::string_view pattern, bool recursive, const Names& keep);

// Failures reach the caller, also when the target is there and mustn't be replaced.
void CopyFile(const std::string& source, const std::string& target, bool overwrite);
void MoveFile(const std::string& source, const std::string& target, bool overwrite);
// Without files and folders whose name contains one of the texts.
void CopyFolder(const std::string& source, const std::string& target, std::string_view pattern,
                std::string_view ignore1, std::string_view ignore2);

// 32 hexadecimal digits.
std::string GetMD5FromBuffer(std::string_view bytes);
std::optional<std::string> GetMD5FromFile(const std::string& fileName);

// Extracts a zip archive. Entries that would land outside the folder are left out; failures reach the caller.
bool UnpackFiles(const std::string& archive, const std::string& folder);

// A table file: the 32 characters of its digest, the number of rows, then each row after its length; numbers are 32
// bits big-endian. All of it is scrambled with Ex::Encrypt and this pair.
inline constexpr uint8 kTableKey = 113;
inline constexpr int32 kTableOffset = 29;
void UpdateCsv(const std::string& folder, const std::string& name, const std::vector<std::string>& rows,
               const std::string& md5);
std::optional<std::string> Get32MD5FromFile(const std::string& fileName);

}  // namespace LuaFileUtil
