#!/bin/sh
# Installs the Debian packages that are missing and configures the build folder; does nothing when all is there.
cd -P "$(dirname "$0")/.." || exit 1

# What else a machine has, from conda for instance, doesn't fit these packages: another protoc above all.
export PATH=/usr/sbin:/usr/bin:/sbin:/bin
unset CXXFLAGS LDFLAGS

packages="clang-16 libclang-rt-16-dev llvm-16 g++ cmake ninja-build ccache lld protobuf-compiler libprotobuf-dev
  libcurl4-openssl-dev liblzma-dev libopus-dev libpugixml-dev librecast-dev libssl-dev libzip-dev nlohmann-json3-dev zlib1g-dev libgtest-dev libbenchmark-dev
  libsdl2-dev libgl-dev libfreetype-dev libfribidi-dev libpng-dev libturbojpeg0-dev fonts-dejavu-core
  fonts-droid-fallback fonts-unifont fonts-vollkorn libgl1-mesa-dri"

missing() {
  there=$(dpkg-query -W -f '${Package} ${db:Status-Status}\n' $packages 2>/dev/null | sed -n 's/ installed$//p')
  printf '%s\n' $packages | grep -vxF "$there" | sed 's/^/ /' | tr -d '\n'
}

wanted=$(missing)
if [ -n "$wanted" ]; then
  echo "Installing$wanted"
  as_root=
  [ "$(id -u)" = 0 ] || as_root=sudo
  # dpkg first ends what an interrupted installation has begun: apt-get doesn't.
  $as_root sh -c "export DEBIAN_FRONTEND=noninteractive; dpkg --configure -a >/dev/null 2>&1; apt-get -qq update
    apt-get -qq -y --no-install-recommends -o DPkg::Lock::Timeout=300 install $wanted >/dev/null"
  wanted=$(missing)
  if [ -n "$wanted" ]; then
    echo "Some packages could not be installed. As root on Debian 12: apt-get install$wanted" >&2
    exit 1
  fi
fi

# Also a folder that another compiler has built, or that has been moved or copied since.
{ grep -qs clang++-16 build/compile_commands.json &&
  grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$(pwd -P)" build/CMakeCache.txt; } || cmake --fresh --preset dev >/dev/null

exec 9>build/system.lock
flock 9

# After a clock that was ahead, nothing that changes looks newer than what was built then.
if [ "$(find build/.ninja_log build/content/appinfo.txt build/system -newermt now 2>/dev/null)" ]; then
  echo "The clock was ahead: what was built then is built anew"
  tools/build -t clean >/dev/null
  rm -f build/system build/content/appinfo.txt
  find . -name .git -prune -o -newermt now -exec touch {} +
fi

# Nor do headers that an update of the system brings: packages keep the dates at which they were made. When one that was
# used has another content, or a compiler another version, all is built anew; the compiler cache knows the rest.
headers="/usr/include /usr/local/include /usr/lib/gcc /usr/lib/llvm-16/lib/clang"
describe() {
  clang++-16 --version
  protoc --version
  find $headers -type f -exec md5sum {} + | sort -k 2
}
if [ ! -f build/system ]; then
  describe >build/system
elif [ "$(find $headers -cnewer build/system -print -quit)" ]; then
  describe >build/system.new
  diff build/system build/system.new | sed -n 's/^< //p' | sed 's/^[0-9a-f]*  /    /' >build/system.changed
  if { cat build/system; tools/build -t deps; } | grep -qxFf build/system.changed; then
    echo "The system has been updated: what was built with it is built anew"
    tools/build -t clean >/dev/null
  fi
  mv build/system.new build/system
fi
