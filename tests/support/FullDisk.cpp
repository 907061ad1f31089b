#include "tests/support/FullDisk.h"

#include <cerrno>
#include <sys/syscall.h>
#include <unistd.h>

// In place of the C library's. A limit for the whole process would also cut off the tests' own output.
extern "C" int fdatasync(int file) {
    if (!test::FullDisk::IsFull())
        return int(::syscall(SYS_fdatasync, file));
    errno = ENOSPC;
    return -1;
}
