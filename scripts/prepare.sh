# Sourced by ./play, ./test and CI: installs what is missing, and builds.

root=$(readlink -f "$(dirname "${BASH_SOURCE[0]}")/..")

missing_packages() {
    # Any release of Boost will do, as two can't be installed side by side.
    dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/boost[0-9.]*-/boost-/; s/^installed //p' |
        grep -vxF -f - "$root/scripts/packages.txt" || true
}

# Fails if a package is still missing. The game may start without it, so only CI stops there.
install_packages() {
    local missing known as_root=()
    if ! command -v apt-get >/dev/null; then
        echo "This is not Debian. If the build fails, install your system's versions of:" >&2
        xargs <"$root/scripts/packages.txt" | fold -s >&2
        return
    fi
    mapfile -t missing < <(missing_packages)
    if ((${#missing[@]} == 0)); then
        return
    fi

    if ((EUID != 0)); then
        as_root=(sudo)
    fi
    echo "Installing ${missing[*]}" >&2
    if "${as_root[@]}" true; then
        # Of two starts at once, both need the lists, and apt-get itself doesn't wait for another that fetches them.
        # Their folder can be missing, as in a container, and flock would make a file of that name.
        "${as_root[@]}" flock /etc/apt apt-get update -qq >&2 || true
        # Asked for one that it doesn't know, apt-get would install none.
        mapfile -t known < <(apt-cache show --no-all-versions "${missing[@]}" 2>/dev/null | sed -n 's/^Package: //p')
        # Another start, or the system's own updates, may be installing at this moment.
        "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends \
            -o DPkg::Lock::Timeout=600 "${known[@]}" >&2 || true
        mapfile -t missing < <(missing_packages)
    fi
    if ((${#missing[@]} > 0)); then
        echo "warning: not installed: ${missing[*]}" >&2
        # Said last if the build fails: starting the game or the tests drops the trap.
        trap "echo 'error: not installed: ${missing[*]}' >&2" EXIT
        return 1
    fi
}

# As many as there are processors, but no more than fit into free memory at 0.7 GB each.
compiler_count() {
    local count memory
    count=$(nproc)
    memory=$(sed -n 's/^MemAvailable: *\([0-9]*\) kB$/\1/p' /proc/meminfo 2>/dev/null || true)
    if [[ -n $memory ]] && ((memory / 700000 < count)); then
        count=$((memory / 700000))
    fi
    echo $((count > 0 ? count : 1))
}

# build PRESET TARGET
build() {
    local folder=$root/build/$1
    local cache=$folder/CMakeCache.txt
    mkdir -p "$folder"
    # Two builds at once would break each other's files. The lock is on the folder itself, since a lock file would belong
    # to root after `sudo ./play`. It ends with the subshell, so the game that ./play turns into doesn't hold it.
    (
        # Status 1 tells of another build. Where locking itself fails, this one goes on without.
        flock -n 9 2>/dev/null || if (($? == 1)); then
            echo "Waiting for another build in $folder" >&2
            flock 9 || true
        fi
        # A build is of no use once the sources have been moved or copied to another folder.
        if [[ -f $cache && ! $(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$cache") -ef $root ]]; then
            find "$folder/" -mindepth 1 -delete
        fi
        if [[ ! -f $folder/build.ninja ]]; then
            cmake -S "$root" --preset "$1" --log-level=WARNING >&2
        fi
        cmake --build "$folder" --target "$2" --parallel "$(compiler_count)" >&2
    ) 9<"$folder"
}
