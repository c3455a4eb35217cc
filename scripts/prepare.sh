# Sourced by ./play, ./test and CI: installs what is missing, and builds.

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

install_packages() {
    local package states missing=()
    if ! command -v apt-get >/dev/null; then
        echo "This is not Debian. If the build fails, install your system's versions of:" >&2
        xargs <"$root/scripts/packages.txt" | fold -s >&2
        return
    fi
    while read -r package; do
        # Any release of Boost will do, as two can't be installed side by side.
        states=$(dpkg-query -W -f ' ${db:Status-Status} ' "${package/boost-/boost*-}" 2>/dev/null || true)
        if [[ $states != *' installed '* ]]; then
            missing+=("$package")
        fi
    done <"$root/scripts/packages.txt"
    if ((${#missing[@]} == 0)); then
        return
    fi

    local as_root=()
    if ((EUID != 0)); then
        as_root=(sudo)
    fi
    echo "Installing ${missing[*]}" >&2
    "${as_root[@]}" apt-get update -qq >&2
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >&2
}

# build PRESET TARGET
build() {
    if [[ ! -f $root/build/$1/build.ninja ]]; then
        cmake -S "$root" --preset "$1" --log-level=WARNING >&2
    fi
    cmake --build "$root/build/$1" --target "$2" --parallel "$(nproc)" >&2
}
