#pragma once
#include <cstdlib>
#include <new>

#include "lang/Types.h"

// Counted in the program that includes this. Steady state makes none.
static int64 allocations = 0;

[[gnu::noinline]] void* operator new(size_t size) {
  allocations++;
  void* memory = std::malloc(size);
  if (!memory) throw std::bad_alloc();
  return memory;
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }
