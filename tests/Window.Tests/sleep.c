// A laptop that has slept, for LD_PRELOAD: once the file $SLEEP is there, the clock on the wall has gone on by an hour, and the graphics
// card has forgotten all pictures and shapes. The file is gone when that has happened.
#define _GNU_SOURCE
#include <dlfcn.h>
#include <stdlib.h>
#include <time.h>
#include <unistd.h>

#define MOST_NAMES 10000
#define GL_R8 0x8229
#define GL_RED 0x1903
#define GL_RGBA 0x1908
#define GL_UNSIGNED_BYTE 0x1401

static int has_slept;

static void forget(void *gl)
{
    void *(*find)(const char *) = dlsym(gl, "glXGetProcAddressARB");
    unsigned char (*is_texture)(unsigned) = find("glIsTexture"), (*is_buffer)(unsigned) = find("glIsBuffer");
    void (*clear_texture)(unsigned, int, unsigned, unsigned, const void *) = find("glClearTexImage");
    void (*clear_buffer)(unsigned, unsigned, unsigned, unsigned, const void *) = find("glClearNamedBufferData");
    for (unsigned name = 1; name < MOST_NAMES; name++) {
        if (is_texture(name))
            clear_texture(name, 0, GL_RGBA, GL_UNSIGNED_BYTE, NULL);
        if (is_buffer(name))
            clear_buffer(name, GL_R8, GL_RED, GL_UNSIGNED_BYTE, NULL);
    }
}

int clock_gettime(clockid_t clock, struct timespec *now)
{
    static int (*real)(clockid_t, struct timespec *);
    if (!real)
        real = dlsym(RTLD_NEXT, "clock_gettime");
    if (clock == CLOCK_REALTIME && !has_slept && access(getenv("SLEEP"), F_OK) == 0) {
        // only the thread that draws can reach the card
        void *gl = dlopen("libGL.so.1", RTLD_LAZY | RTLD_NOLOAD);
        void *(*current)(void) = gl ? dlsym(gl, "glXGetCurrentContext") : NULL;
        if (current && current()) {
            has_slept = 1;
            forget(gl);
            unlink(getenv("SLEEP"));
        }
    }
    int result = real(clock, now);
    if (clock == CLOCK_REALTIME && has_slept)
        now->tv_sec += 3600;
    return result;
}
