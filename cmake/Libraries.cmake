# Everything here is a Debian package named in scripts/packages.txt. Only the tests and benchmarks need GoogleTest and
# Google Benchmark, which they link by name, so that the game builds without them.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(fmt REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(glm REQUIRED)
find_package(CLI11 REQUIRED)

pkg_check_modules(ENGINE_LIBRARIES REQUIRED IMPORTED_TARGET
    sdl2 librsvg-2.0 pangocairo gdk-pixbuf-2.0 fluidsynth libcurl libzip openssl icu-uc icu-i18n)
pkg_check_modules(SERVER_LIBRARIES REQUIRED IMPORTED_TARGET cpp-httplib sqlite3 openssl)
pkg_check_modules(SDK_LIBRARIES REQUIRED IMPORTED_TARGET libcurl libcrypto)
