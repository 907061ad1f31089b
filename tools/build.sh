# Shared by ./play and ./check: installs what is missing, and builds.
ROOT=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

# Developed on Debian 12 with Clang 19. Releases after Debian 13 lack that one; theirs is newer.
RELEASE=$(. /etc/os-release && echo "$ID ${VERSION_ID-}") CLANG=-19
[[ $RELEASE == debian* && $RELEASE != *1[23] ]] && CLANG=

PACKAGES=("clang$CLANG" "lld$CLANG" "libclang-rt$CLANG-dev" "clang-format$CLANG" cmake ninja-build ccache pkg-config
    libsdl2-dev libx11-dev libepoxy-dev libegl-dev libgles-dev libegl-mesa0 libgl1-mesa-dri libbullet-dev libglm-dev
    nlohmann-json3-dev libfreetype-dev libfontconfig-dev fonts-dosis fonts-noto-core fonts-noto-cjk
    libstb-dev libsndfile1-dev zlib1g-dev libimgui-dev libgtest-dev libgmock-dev
    abcmidi fluidsynth fluid-soundfont-gm)

# With these, another checkout or build folder finds the same objects in the cache. What isn't there is compiled at once:
# the list of headers that the compiler writes stands in for a run of the preprocessor.
export CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_DEPEND=1
[[ $ROOT == *\ * ]] || export CCACHE_BASEDIR=$ROOT # in those lists it overlooks a folder with a blank
export HOME=${HOME:-~}
# What a shell sets for other builds would break this one, and so would a conda's tools.
export PATH=/usr/bin:/bin:$PATH
unset CDPATH CXXFLAGS LDFLAGS CPATH CPLUS_INCLUDE_PATH LIBRARY_PATH NINJA_STATUS "${!CMAKE_@}" "${!PKG_CONFIG@}"
[[ -w ${TMPDIR-} ]] || unset TMPDIR
export MESA_SHADER_CACHE_DIR=${XDG_CACHE_HOME:-$HOME/.cache}/far-valley-haulage/shaders
mkdir -p "$MESA_SHADER_CACHE_DIR" 2>/dev/null || true

say() { echo "== $*" >&2; }
fail() { echo "$*" >&2; exit 1; }

# take_turn FILE WHOM: waits until no other shell holds the file, and holds it until this one ends.
take_turn() {
    local lock
    exec {lock}<"$1"
    flock -n "$lock" || { say "Waiting for another $2" && flock "$lock"; } || true # not every disk has locks
}

# Such as the system's own, after booting. apt-get itself waits for the first of these locks only.
await_other_installations() {
    local locks=(/var/lib/dpkg/lock* /var/lib/apt/lists/lock /var/cache/apt/archives/lock) waits
    for ((waits = 0; waits < 300; ++waits)); do
        grep -qF -f <(stat -c ':%i ' "${locks[@]}" 2>/dev/null) /proc/locks || return 0
        ((waits)) || say "Waiting for other installations to end"
        sleep 2
    done
}

install_packages() {
    command -v dpkg-query >/dev/null || return 0 # not Debian: the build will tell what it lacks
    local installed missing=() package as_root=()
    installed=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' "${PACKAGES[@]}" 2>/dev/null || true)
    for package in "${PACKAGES[@]}"; do
        [[ $installed$'\n' == *"installed $package"$'\n'* && $installed$'\n' != *"-installed $package"$'\n'* ]] ||
            missing+=("$package")
    done
    ((${#missing[@]})) || return 0

    local advice="As root, run: apt-get update && apt-get install ${missing[*]}"
    if ((EUID != 0)); then
        command -v sudo >/dev/null || fail "Some packages are missing, and there is no sudo. $advice"
        as_root=(sudo)
    fi
    as_root+=(env DEBIAN_FRONTEND=noninteractive)
    local install=("${as_root[@]}" apt-get install -q -y --no-install-recommends --no-remove -o DPkg::Lock::Timeout=600)
    say "Installing ${missing[*]} (a few minutes, once)"
    "${as_root[@]}" true || fail "$advice" # not allowed to: asked for a password once is enough
    await_other_installations
    "${as_root[@]}" apt-get update -q || say "The package lists could not all be updated; trying with what is there"
    # An installation that was cut off holds up every other until it is finished.
    "${as_root[@]}" dpkg --configure -a || true
    "${install[@]}" --fix-broken || true
    "${install[@]}" "${missing[@]}" || fail "The packages could not be installed. $advice"
}

# Passes on what the build says, on a terminal its progress in one line, and nothing if there was nothing to do.
without_chatter() {
    local line wipe=
    while IFS= read -r line; do
        case $line in
        'ninja: Entering'* | 'ninja: no work'* | *'Re-checking globbed'* | '-- GLOB mismatch'*) ;;
        \[[0-9]*/*) [[ -t 1 ]] && wipe=$'\r\e[K' && printf '%s%.78s' "$wipe" "$line" || echo "$line" ;;
        *) echo "$wipe$line" ;;
        esac
    done
    printf %s "$wipe"
}

# fail_to_build FOLDER ADVICE
fail_to_build() {
    local room
    room=$(df -m --output=avail "$1" | tail -1)
    ((room >= 200)) || fail "The build failed: the disk has only $((room)) MB left. Make room for 1 GB and try again."
    fail "$2"
}

# build FLAVOUR TARGET...: two at once would ruin each other's work.
build() (
    local folder=$ROOT/build/$1 flavour=$1 place=$ROOT/build/$1 steps
    shift
    [[ $ROOT != *[]\[\'\"\`\$\&\;\|\^\#*?\<\>\\]* ]] ||
        fail "The build's tools trip over a character in $ROOT. Letters, digits, blanks and .,+-_=()~%@! are safe."
    mkdir -p "$folder" 2>/dev/null || true
    while [[ ! -e $place ]]; do place=${place%/*}; done
    take_turn "$place" "./play or ./check to build"
    install_packages
    if [[ ! -w $place ]]; then
        # Called by its whole path the build file is no target, and asking what is left to build writes nothing.
        [[ $(ninja -C "$folder" -n -f "$folder/build.ninja" "$@" 2>&1) == *"no work to do." ]] && return
        fail "The game has to be built first, and $place belongs to $(stat -c %U "$place")." \
            "Ask whoever that is to run ./play there, or make a checkout of your own."
    fi
    mkdir -p "$folder" # says so if the disk is full
    export TMPDIR=$folder # music takes more room than some have in /tmp
    # A checkout that was moved or copied would go on building where it was, and a new release has another compiler.
    was() { sed -n "s/^CMAKE_$1:[A-Z]*=//p" "$folder/CMakeCache.txt" 2>/dev/null; }
    [[ $(was HOME_DIRECTORY) -ef $ROOT && $(was CXX_COMPILER) -ef $(command -v "clang++$CLANG") ]] ||
        rm -f "$folder/CMakeCache.txt" "$folder/build.ninja"
    # A program that a power cut has left empty would count as built, and a date in the future as newer than any change.
    find "$folder" -maxdepth 1 -type f -perm /100 -empty -delete
    if [[ $(find "$ROOT" -name .git -prune -o -type f -newermt '1 minute' -writable -print -exec touch {} +) ]]; then
        rm -f "$ROOT"/build/*/.ninja_log # it holds those dates too
    fi
    if [[ ! -f $folder/build.ninja ]]; then
        say "Setting up build/$flavour"
        cmake -S "$ROOT" -B "$folder" -G Ninja --log-level=WARNING -DFLAVOUR="$flavour" \
            -DCMAKE_CXX_COMPILER="clang++$CLANG" >&2 ||
            fail_to_build "$folder" \
                "The build could not be set up. Install what the lines above miss, delete build/ and try again."
        steps=$(ninja -C "$folder" -n -f "$folder/build.ninja" "$@" | grep -c '^\[' || true) # a core does one in a second
        say "Building for the first time takes about $((1 + steps / 60 / $(nproc))) min on this machine"
    fi
    ninja -C "$folder" -k 8 "$@" 2>&1 | without_chatter >&2 && return
    fail_to_build "$folder" "The build failed. Mend the first error above, or delete build/ and try again."
)
