using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>The memory in which an X server finds this program's pictures.</summary>
internal static unsafe partial class SharedMemory
{
    private const int IPC_SET = 1;
    private const int SHM_STAT = 13;
    private const int SHM_INFO = 14;
    private const int WITHOUT_NAME = 0;
    private const uint OWNER_ONLY = 0x180; // 0600

    /// <summary>SDL lets every user of the machine read the window's memory. The X server has it by now, and keeps it.</summary>
    public static void KeepPrivate()
    {
        if (!OperatingSystem.IsLinux())
            return;
        Segment segment;
        int last = Control(0, SHM_INFO, &segment);
        for (int place = 0; place <= last; place++)
        {
            int id = Control(place, SHM_STAT, &segment);

            // what has a name is meant to be found: by it ALSA shares a sound card with other users
            if (id < 0 || segment.Maker != Environment.ProcessId || segment.Name != WITHOUT_NAME)
                continue;
            segment.Mode = OWNER_ONLY;
            _ = Control(id, IPC_SET, &segment);
        }
    }

    [LibraryImport("libc", EntryPoint = "shmctl")]
    private static partial int Control(int id, int command, Segment* segment);

    /// <summary>The same on all 64-bit processors.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 112)]
    private struct Segment
    {
        [FieldOffset(0)] public int Name;
        [FieldOffset(20)] public uint Mode;
        [FieldOffset(80)] public int Maker;
    }
}
