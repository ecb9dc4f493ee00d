// A network interface that vanishes while the game lists them all, for LD_PRELOAD: while there is the file $PLUG, the system tells of changes, until
// it no longer knows an interface that it has just named. Then the file is gone.
// cc -shared -fPIC unplugged.c -o unplugged.so
#define _GNU_SOURCE
#include <dlfcn.h>
#include <linux/netlink.h>
#include <linux/rtnetlink.h>
#include <pthread.h>
#include <stdint.h>
#include <stdlib.h>
#include <string.h>
#include <sys/socket.h>
#include <unistd.h>

static int times_named;

static int is_pulled(void) { return !access(getenv("PLUG"), F_OK); }

// whoever asks for the addresses hears of each as if it were new
static void *tell(void *listener)
{
    struct { struct nlmsghdr head; struct ifaddrmsg body; } question = { .head = { sizeof question, RTM_GETADDR, NLM_F_REQUEST | NLM_F_DUMP } };
    for (; times_named < 2; usleep(100000))
        if (is_pulled())
            send((intptr_t)listener, &question, sizeof question, 0);
    return NULL;
}

int bind(int socket, const struct sockaddr *name, socklen_t size)
{
    int (*real)(int, const struct sockaddr *, socklen_t) = dlsym(RTLD_NEXT, "bind");
    pthread_t thread;
    if (name->sa_family == AF_NETLINK && ((const struct sockaddr_nl *)name)->nl_groups & RTMGRP_IPV4_IFADDR)
        pthread_create(&thread, NULL, tell, (void *)(intptr_t)socket);
    return real(socket, name, size);
}

unsigned if_nametoindex(const char *name)
{
    unsigned (*real)(const char *) = dlsym(RTLD_NEXT, "if_nametoindex");
    if (strcmp(name, "lo") || !is_pulled() || ++times_named < 2)
        return real(name);
    unlink(getenv("PLUG"));
    return 0;
}
