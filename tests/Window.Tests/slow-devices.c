// A machine that takes five seconds to list its devices, for LD_PRELOAD; whoever wants to hear them has them at once. The file $LISTING is gone
// when the first list is there.
// cc -shared -fPIC slow-devices.c -o slow-devices.so
#define _GNU_SOURCE
#include <dirent.h>
#include <dlfcn.h>
#include <stdlib.h>
#include <string.h>
#include <unistd.h>

static _Thread_local int is_sound;

void *dlopen(const char *name, int how)
{
    void *(*real)(const char *, int) = dlsym(RTLD_NEXT, "dlopen");
    is_sound |= name && strstr(name, "libasound");
    return real(name, how);
}

DIR *opendir(const char *name)
{
    DIR *(*real)(const char *) = dlsym(RTLD_NEXT, "opendir");
    if (!strcmp(name, "/sys/class") && !is_sound) {
        sleep(5);
        unlink(getenv("LISTING"));
    }
    return real(name);
}
