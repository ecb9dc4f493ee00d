// A disk that no longer answers, for LD_PRELOAD: whoever asks for what lies in a folder "silent", or where the link "silent-link" leads, waits for ever.
// cc -shared -fPIC silent-disk.c -o silent-disk.so
#define _GNU_SOURCE
#include <dlfcn.h>
#include <string.h>
#include <sys/stat.h>
#include <unistd.h>

static int ask(const char *question, int version, const char *path, struct stat64 *answer)
{
    while (strstr(path, "/silent/"))
        pause();
    int (*real)(int, const char *, struct stat64 *) = dlsym(RTLD_NEXT, question);
    return real(version, path, answer);
}

// .NET's names for lstat and stat
int __lxstat64(int version, const char *path, struct stat64 *answer) { return ask("__lxstat64", version, path, answer); }

int __xstat64(int version, const char *path, struct stat64 *answer)
{
    while (strstr(path, "/silent-link"))
        pause();
    return ask("__xstat64", version, path, answer);
}
