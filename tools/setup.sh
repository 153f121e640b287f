# Read by ./play and ./test: installs what this machine lacks, and defines `build` and `start_server`.

if [[ ! -O . && $(stat -c %U .) == "${SUDO_USER:-}" ]]; then
    echo "Start this without sudo: it asks for what it needs, and on what root builds here you could not build." >&2
    exit 1
fi

PATH=/usr/bin:$PATH # else an old Node.js of a version manager may come first

packages=(
    clang-19 lld-19 libclang-19-dev libclang-cpp19-dev llvm-19-dev cmake ninja-build ccache pkg-config
    libfmt-dev libboost1.81-dev libboost-json1.81-dev liblua5.4-dev
    libsdl2-dev libsdl2-image-dev libegl1 libgles2 libgl1-mesa-dri
    libpango1.0-dev libcairo2-dev libfontconfig-dev librsvg2-dev libpng-dev libpugixml-dev fonts-noto-cjk fonts-noto-core
    libopenal-dev libsndfile1-dev libcurl4-openssl-dev libssl-dev libzip-dev ca-certificates
    libavcodec-dev libavformat-dev libswscale-dev liblitehtml-dev libgumbo-dev libimgui-dev libstb-dev python3-openpyxl
    libgtest-dev libgmock-dev libbenchmark-dev nodejs openssl xvfb
)
# Some packages of Node.js bring their own npm, and Debian's would push them out.
[[ -e /usr/bin/npm ]] || packages+=(npm)

install_missing() {
    local missing=() package as_root=()
    local installed=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null)
    for package in "${packages[@]}"; do
        grep -qxF "installed $package" <<<"$installed" || missing+=("$package")
    done
    ((${#missing[@]} > 0)) || return 0

    echo "Installing ${missing[*]}"
    ((EUID == 0)) || as_root=(sudo)
    "${as_root[@]}" apt-get update || true # a source that is down need not be the one that has them
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"
}

build_folder=${BUILD_FOLDER:-build}
build_options=()

# Has `build` make what gdb can read, in a folder of its own.
prepare_debugging() {
    packages+=(gdb)
    build_folder+=-debug
    build_options=(-D CMAKE_BUILD_TYPE=Debug)
}

# What is compiled holds only for the place where this is run and for the headers that are installed. Ninja would see
# neither change: it goes by dates, and packages keep those of their files.
list_surroundings() {
    { pwd && find /usr/include /usr/lib/llvm-19 -type f -printf '%p %s %T@\n'; } | LC_ALL=C sort
}

# Clears away, and lists, what a loss of power has left empty of an earlier build. No build makes an empty file.
drop_lost_files() {
    find "$build_folder" demo/*/node_modules/.package-lock.json -type f -empty \
        -not -path '*/pictures/*' -not -path '*/fuzz/*' -print -delete 2>/dev/null
}

# Builds the named targets, or all. Builds that start together would trip over each other.
build() {
    {
        flock --nonblock 7 || { echo "Another build is under way, and this one follows it." && flock 7; }
        install_missing 7<&- # else a service that is installed would keep the lock
        local surroundings=$build_folder/surroundings.txt
        mkdir -p "$build_folder"
        list_surroundings >"$surroundings.new"
        if [[ $(drop_lost_files; LC_ALL=C comm -23 "$surroundings" "$surroundings.new" 2>&1) ]]; then
            rm -rf "$build_folder"/CMake* # with all that was compiled; ccache has what can still be used
            cmake -S . -B "$build_folder" -G Ninja --log-level=WARNING "${build_options[@]}"
        fi
        mv "$surroundings.new" "$surroundings"
        ninja -C "$build_folder" "$@"
    } 7<tools/setup.sh
}

saves=demo/server/saves # not in the build folder, which people delete to build anew

# Sets `address`. The first word names the state file; the others are options of the server.
#
# Games that run at once share a server, since two would undo each other's work on that file. Locks tell who is there, for
# they go however their holder ends: each game has one on the players' folder, and the server one on its log.
start_server() {
    local log=$saves/$1.log
    exec 9<"$saves"
    flock --shared 9
    exec 8>>"$log"
    if flock --timeout 1 8; then # by then a server that ends is gone, and one that starts has emptied the log
        : >"$log"
        setsid node demo/server/main.js --port 0 --state "$saves/$1.json" --while-locked "$saves" \
            --content "$build_folder/content/served" "${@:2}" >&8 2>&1 8>&- 9<&- &
    else
        echo "Shares the server that runs already. Newer code or tables count once all games have ended."
    fi
    exec 8>&-
    until address=$(grep -om1 'http://.*' "$log"); do
        flock --nonblock "$log" cat "$log" >&2 && exit 1 # it has ended already
        sleep 0.1
    done
}
