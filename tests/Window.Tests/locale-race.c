// What another thread may read while SDL has changed the program's locale and puts it back, for LD_PRELOAD: the name in memory that is free again.
// cc -shared -fPIC locale-race.c -o locale-race.so
#define _GNU_SOURCE
#include <dlfcn.h>
#include <locale.h>
#include <unistd.h>

static volatile int changes;

char *setlocale(int category, const char *locale)
{
    char *(*real)(int, const char *) = dlsym(RTLD_NEXT, "setlocale");
    if (locale)
        changes++;
    return !locale && changes == 1 && gettid() != getpid() ? "\x80\x01\x02\x03" : real(category, locale);
}
