/*
 * Hands `Launch` the arguments after the program's name, and returns its status.
 */
#include "launcher/Launcher.h"

int main(int argc, char** argv)
{
    return Tessarine::Launch({argv + 1, argv + argc});
}
