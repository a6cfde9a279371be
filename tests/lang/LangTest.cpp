/*
 * Pins down the basic types that the rest of the program builds on: handles, guarded calls,
 * events, boxed values, an ordered map, named enums, number and text conversion, seeded random
 * numbers and the copying of fields. Each test stands alone and shares just the small types
 * declared here. Much of it concerns the edges, where a dead object, a wrong type or a bad number
 * must give a fixed result or throw Abandon.
 */
#include <gtest/gtest.h>

#include "lang/FieldCopy.h"
#include "lang/Lang.h"

namespace {

struct Thing : Object {
  int32 calls = 0;
  void Add(int32 by) { calls += by; }
  void Once() { calls++; }
};

// The values are None 0, Apple 1, Pear 5, Plum 6, and Last shares the 6 with Plum.
NAMED_ENUM(Fruit, None, Apple, Pear = 5, Plum, Last = Plum);

TEST(Handle, ReadsAsAbsentOnceDestroyed) {
  auto* thing = new Thing;
  Handle<Thing> handle = thing;
  Handle<Object> base = handle;
  EXPECT_EQ(base.As<Thing>(), handle);
  // Both handles have to notice this, also the one of the base type. An address alone wouldn't do,
  // as the next object may get the same one.
  delete thing;
  Thing other;  // takes the freed slot
  EXPECT_FALSE(handle);
  EXPECT_EQ(base, nullptr);
  EXPECT_THROW(handle->Once(), Abandon);
}

// Guard catches what the dead handle throws and returns false. The expected line is reckoned back
// from the check of the text, so the call has to stay exactly two lines above it: a line put
// between them fails the test.
TEST(Guard, LogsFileAndLineOncePerPlace) {
  Console::Recording log;
  Handle<Thing> nobody;
  for (int i = 0; i < 12; i++) EXPECT_FALSE(Guard("step", [&] { nobody->Once(); }));
  ASSERT_EQ(log.entries.size(), 2u);  // the 1st and the 10th time
  EXPECT_NE(log.entries[0].text.find("tests/lang/LangTest.cpp:" + std::to_string(__LINE__ - 2)), std::string::npos)
      << log.entries[0].text;
}

TEST(Action, EqualByObjectAndMethodAndSilentWhenItsObjectIsGone) {
  auto* thing = new Thing;
  Event<int32> event;
  // Add brings 5 and Once brings 1, which makes 6. Once takes no argument and can still listen to
  // an event that has one.
  event.Add(On<&Thing::Add>(thing));
  event.Add(On<&Thing::Once>(thing));
  event.Add([&](int32) { event.Clear(); });  // a list changed while it is walked
  event(5);
  EXPECT_EQ(thing->calls, 6);
  EXPECT_TRUE(event.IsEmpty());

  event.Add(On<&Thing::Add>(thing));
  // This action is made anew, and is found because it has the same object and method as the one
  // added.
  event.Remove(On<&Thing::Add>(thing));
  EXPECT_TRUE(event.IsEmpty());
  event.Add(On<&Thing::Add>(thing));
  delete thing;
  // The listener is still in the list here. There is nothing to compare: the call just mustn't
  // reach the deleted object.
  event(5);
}

TEST(Boxed, GivesNullForAnotherType) {
  Thing thing;
  std::string large(100, 'x');
  struct Large {
    double values[9];
  };
  EXPECT_EQ(*Boxed(5).As<int32>(), 5);
  // Numbers aren't converted, so the reader has to ask for the very type that was put in. An enum
  // can be read as int32 as well as by its own type.
  EXPECT_EQ(Boxed(5).As<int64>(), nullptr);
  EXPECT_EQ(*Boxed("text").As<std::string>(), "text");
  EXPECT_EQ(*Boxed(Fruit::Pear).As<int32>(), 5);
  EXPECT_EQ(Boxed(Fruit::Pear).As<Fruit>(), Fruit::Pear);
  EXPECT_EQ(Boxed(&thing).As<Thing>().Get(), &thing);
  EXPECT_EQ(Boxed(Large{{0, 1}}).As<Large>()->values[1], 1);
  Boxed a = large, b = a;
  // Emptying one box leaves its copy with the whole text.
  a = nullptr;
  EXPECT_FALSE(a);
  EXPECT_EQ(*b.As<std::string>(), large);
}

TEST(Map, KeepsTheOrderOfFirstComing) {
  Map<int32, std::string> map;
  for (int32 i = 100; i > 0; i--) map[i] = std::to_string(i);
  // Writing to a key that exists keeps its place. 50 came at index 50, and moves to 49 once 99 is
  // erased before it.
  map[50] = "again";
  EXPECT_TRUE(map.erase(99));
  EXPECT_FALSE(map.erase(99));
  EXPECT_EQ(map.At(0).key, 100);
  EXPECT_EQ(map.At(1).key, 98);
  EXPECT_EQ(map.At(49).value, "again");
  EXPECT_EQ(map.size(), 99u);
  // Find gives the address of the stored value, which must still be right for the entries that
  // moved up after the erasure.
  for (auto& [key, value] : map) EXPECT_EQ(map.Find(key), &value);
  EXPECT_THROW(map.at(99), Abandon);
}

TEST(Enum, NamesAndValues) {
  // Plum and Last are the same value, and the name that was declared first is given. Both names
  // can be parsed, but case counts.
  EXPECT_EQ(NameOf(Fruit::Plum), "Plum");
  EXPECT_EQ(NameOf(static_cast<Fruit>(17)), "17");
  EXPECT_EQ(ParseEnum<Fruit>("Last"), Fruit::Plum);
  EXPECT_EQ(ParseEnum<Fruit>("plum"), std::nullopt);
}

TEST(Numbers, DefinedForEveryValue) {
  constexpr int32 kLowest = std::numeric_limits<int32>::min();
  // 1.2f is a little above 1.2, so the quotient is just below 800 and the cut leaves 799.
  EXPECT_EQ(ToInt(960 / 1.2f), 799);
  EXPECT_EQ(ToInt(-2.9), -2);
  EXPECT_EQ(ToInt(1e10), kLowest);
  EXPECT_EQ(ToInt(NAN), 0);
  // The true result, 2147483648, is one more than an int32 holds.
  EXPECT_EQ(Div(kLowest, -1), kLowest);
  EXPECT_THROW(Div(1, 0), Abandon);
  EXPECT_EQ(RoundEven(2.5), 2);
  EXPECT_EQ(RoundEven(3.5), 4);
  EXPECT_EQ(ToText(0.1f), "0.1");
  // The width counts digits without the sign, and longer numbers aren't cut.
  EXPECT_EQ(Padded(7, 2) + Padded(-7, 2) + Padded(123, 2), "07-07123");
  EXPECT_EQ(Decimals(1235, 0), "1235");
  EXPECT_EQ(Decimals(123.4567, 1), "123.5");
  // The double nearest to 100.05 lies slightly below it, yet it is rounded up as its short decimal
  // form suggests.
  EXPECT_EQ(Decimals(100.05, 1), "100.1");
  // Trailing zeros are dropped unless the third argument asks for a least number of decimals, as
  // in 15.0 below.
  EXPECT_EQ(Decimals(1.5, 2), "1.5");
  EXPECT_EQ(Decimals(-0.001, 2), "0");
  EXPECT_EQ(Decimals(15, 1, 1), "15.0");
}

TEST(Numbers, ParsedOnlyWhole) {
  EXPECT_EQ(ParseNumber<int32>(" +42\n"), 42);
  // Space around a number is allowed, anything else makes the whole text invalid, and so does a
  // value beyond the type's range.
  for (auto text : {"", " ", "12a", "1 2", "1.5", "0x10", "3000000000", "+-1", "--1"})
    EXPECT_EQ(ParseNumber<int32>(text), std::nullopt) << text;
  EXPECT_EQ(ParseNumber<uint64>("18446744073709551615"), 18446744073709551615u);
  EXPECT_EQ(ParseNumber<uint64>("-1"), std::nullopt);
  EXPECT_EQ(ParseNumber<float>(" -1.5e3 "), -1500.0f);
  for (auto text : {"1,5", "nan", "inf", "."}) EXPECT_EQ(ParseNumber<float>(text), std::nullopt) << text;
}

TEST(SeededRandom, SameDrawsEverywhere) {
  struct {
    int32 seed;
    std::vector<int32> draws;
  } cases[] = {
      {0, {1559595546, 1755192844, 1649316166}}, {5, {726643700}}, {1000000000, {1965755388, 874852998, 527432995}}};
  for (auto& [seed, draws] : cases) {
    SeededRandom random(seed);
    for (int32 draw : draws) EXPECT_EQ(random.Next(), draw);
  }
  SeededRandom random(0);
  constexpr int32 kLeast = std::numeric_limits<int32>::min(), kMost = std::numeric_limits<int32>::max();
  // The span doesn't fit an int32. The even second draw turns the first, 1559595546, negative, and
  // the next call then gives the third draw of seed 0.
  EXPECT_EQ(random.Range(kLeast, kMost), -1559595548);  // of two draws, the second even
  EXPECT_EQ(random.Next(), 1649316166);
  EXPECT_EQ(random.Range(5, 5), 5);
  EXPECT_THROW(random.Range(6, 5), Abandon);
}

TEST(Text, UnitsKeepLoneSurrogates) {
  std::u16string odd = {u'a', 0, 0xD800, u'b'};
  EXPECT_EQ(ToU16(FromU16(odd)), odd);
  // Lengths are in UTF-16 units: one for a, one for é and two for the emoji.
  EXPECT_EQ(Units("aé😀"), 4u);
  // Two units would split the emoji's pair, so the cut comes before it.
  EXPECT_EQ(FirstUnits("é😀b", 2), "é");
  EXPECT_EQ(Units("\xFF\xE4\xBD"), 3u);  // broken bytes count, nothing is read beyond the end
  EXPECT_TRUE(KeyLess("_b", "a"));
  EXPECT_TRUE(KeyLess("A", "b"));
}

struct Inner {
  int32 value = 0;
  std::string text;
  void Fields(FieldList& f) { f("value", value)("text", text); }
};
struct Outer {
  std::vector<Inner> list;
  Shared<Inner> shared;
  Map<std::string, float> map;
  Handle<Thing> reference;
  void Fields(FieldList& f) { f("list", list)("shared", shared)("map", map)("reference", reference); }
};

TEST(FieldCopy, IsDeepAndRepointsReferences) {
  Thing old, replacement;
  Outer from, to;
  from.list = {{1, "a"}, {2, "b"}};
  from.shared = MakeShared<Inner>(Inner{3, "c"});
  from.map = {{"x", 1.5f}, {"y", 2}};
  from.reference = &old;
  // An entry that the source doesn't have must be gone after the copy, as the size of 2 shows.
  to.map["gone"] = 1;
  // The function is asked about object references and gives what the copy shall point to. The
  // shared value, on the other hand, is made anew and not shared with the source.
  CopyFields(FieldsOf(from), FieldsOf(to),
             [&](Object* object) -> Object* { return object == &old ? &replacement : object; });
  EXPECT_EQ(to.list[1].text, "b");
  EXPECT_NE(to.shared, from.shared);
  EXPECT_EQ(to.shared->value, 3);
  EXPECT_EQ(to.map.size(), 2u);
  EXPECT_EQ(to.map.at("x"), 1.5f);
  EXPECT_EQ(to.reference, Handle<Thing>(&replacement));
}

}  // namespace
