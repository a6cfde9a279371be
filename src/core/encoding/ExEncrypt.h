#pragma once
#include <string>
#include <string_view>

#include "lang/Types.h"

// Keeps stored preferences from reading as the values they hold. It hides them from a glance, not from an attacker.
// Numbers: a key less than 0 stands for the installation's own.
namespace ExEncrypt {

int32 EncryptKey();
int32 Encrypt(int32 source, int32 key = -1);
int64 Encrypt(int64 source, int32 key = -1);
float Encrypt(float source, int32 key = -1);
inline int32 Decrypt(int32 source, int32 key = -1) { return Encrypt(source, key); }
inline int64 Decrypt(int64 source, int32 key = -1) { return Encrypt(source, key); }
inline float Decrypt(float source, int32 key = -1) { return Encrypt(source, key); }

std::string Encrypt(std::string_view source);
std::string Decrypt(std::string_view source);

}  // namespace ExEncrypt
