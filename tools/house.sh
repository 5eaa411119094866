# What ./play, ./test and the tools share: packages, builds, and one line that says what failed. Read by bash.

set -uo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# What a fresh Debian 12 lacks to build and play,
packages=(
    clang-19 lld-19 cmake ninja-build pkg-config nodejs
    libsdl2-dev libgles2-mesa-dev libegl1-mesa-dev libgl1-mesa-dri libbox2d-dev libopenal-dev libvorbis-dev
    libfreetype-dev libpng-dev libcurl4-openssl-dev nlohmann-json3-dev
    fonts-comfortaa fonts-noto-cjk ca-certificates
)
# to test and to change it,
developer_packages=(llvm-19 libclang-rt-19-dev clang-format-19 ccache libgtest-dev)
# and to bake pictures and sounds. These are some 400 packages, nearly all of them npm's. They are unpacked into the
# project instead of installed, which takes a tenth of the time and leaves the player's system as it was.
baking_packages=(vorbis-tools flite openclonk-data fluid-soundfont-gs)
BAKING_TOOLS=$PWD/build/tools

Say()
{
    printf '==> %s\n' "$*"
}

Fail()
{
    printf '%s failed: %s\n' "$(basename "$0")" "$*" >&2
    exit 1
}

AsRoot()
{
    if [ "$(id -u)" = 0 ]; then
        "$@"
    else
        sudo "$@"
    fi
}

Apt()
{
    AsRoot env DEBIAN_FRONTEND=noninteractive \
        apt-get -y -q -o Acquire::Retries=5 -o DPkg::Lock::Timeout=600 "$@" </dev/null
}

# InstallMissingPackages PACKAGE...
InstallMissingPackages()
{
    local installed missing
    installed=$(dpkg-query -W -f '${Status} ${Package}\n' "$@" 2>/dev/null | sed -n 's/^install ok installed //p')
    missing=$(printf '%s\n' "$@" | grep -vxF "$installed")
    [ -n "$missing" ] || return 0

    Say "Installing what is missing, about a minute:" $missing
    for _ in 1 2 3; do
        [ -n "${areListsFresh-}" ] || Apt update # a list that cannot be had may be one that isn't needed
        areListsFresh=yes
        Apt install --no-install-recommends $missing && return
        areListsFresh=
        sleep 10
    done
    Fail "the packages above could not be installed"
}

# Unpack PACKAGE..., with all that they need and the system lacks, into $BAKING_TOOLS
Unpack()
{
    rm -rf "$BAKING_TOOLS"
    mkdir -p "$BAKING_TOOLS/packages"
    (
        cd "$BAKING_TOOLS/packages" || exit
        # Asked for again, those that the system has are listed too.
        apt-get install --reinstall --no-install-recommends --simulate "$@" | awk '/^Inst/ { print $2 }' | sort -u |
            xargs apt-get download -q -o APT::Sandbox::User="$(id -un)" >/dev/null &&
            find . -name '*.deb' -print0 | xargs -0 -P "$(nproc)" -I{} dpkg-deb -x {} ..
    ) && rm -r "$BAKING_TOOLS/packages"
}

# Puts the baking tools on the path. Called by whoever bakes.
UnpackBakingTools()
{
    local wanted=("${baking_packages[@]}") mark=$BAKING_TOOLS/unpacked
    command -v npm >/dev/null || wanted+=(npm)

    if [ "$(cat "$mark" 2>/dev/null)" != "${wanted[*]}" ]; then
        Say "Fetching the tools that bake pictures and sounds"
        Unpack "${wanted[@]}" || { Apt update && Unpack "${wanted[@]}"; } ||
            Fail "the tools that bake could not be fetched"
        echo "${wanted[*]}" >"$mark"
    fi

    PATH=$BAKING_TOOLS/usr/bin:$PATH
    export LD_LIBRARY_PATH=$BAKING_TOOLS/usr/lib/$(uname -m)-linux-gnu${LD_LIBRARY_PATH:+:$LD_LIBRARY_PATH}
    export NODE_PATH=$BAKING_TOOLS/usr/share/nodejs:$BAKING_TOOLS/usr/lib/nodejs
}

# On a terminal, ninja's progress stays on one line; everything else is shown as it comes.
ShowProgress()
{
    [ -t 1 ] || exec cat

    local line
    while IFS= read -r line; do
        if [[ $line =~ ^\[[0-9]+/[0-9]+\] ]]; then
            printf '\r\033[K%.78s' "$line"
        else
            printf '\r\033[K%s\n' "$line"
        fi
    done
    echo
}

# Build release|sanitized TARGET...
Build()
{
    local folder=build/$1 targets=("${@:2}")
    local log=$folder/build.log
    mkdir -p "$folder"

    Say "Building ${targets[*]} ($1)"
    cmake -S . -B "$folder" -G Ninja -DCMAKE_BUILD_TYPE="${1^}" >"$log" 2>&1 ||
        { cat "$log"; Fail "cmake, $(grep -m1 'CMake Error' "$log")"; }
    cmake --build "$folder" --target "${targets[@]}" 2>&1 | tee "$log" | ShowProgress ||
        Fail "$(grep -m1 -E 'error: | failed: ' "$log" || grep -m1 '^FAILED: ' "$log")" # the cause rather than the file
}
