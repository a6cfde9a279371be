#!/bin/sh
# Run in the folder of the generated classes: writes Forward.h, which declares every message and enumeration. It is not
# touched when nothing in it changes, so that a new field does not rebuild everyone.
set -e
{
  echo '#pragma once'
  xargs -r sed -nE '
    /_DoNotUse/d
    s/^template<> ::(.*)::(\w+)\* Arena::CreateMaybeMessage.*/namespace \1 { class \2; }/p
    s/^template <> struct is_proto_enum< ::(.*)::(\w+)>.*/namespace \1 { enum \2 : int; }/p
  ' <headers.txt
} >Forward.new
cmp -s Forward.new Forward.h || cp Forward.new Forward.h
