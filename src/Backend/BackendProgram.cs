/*
 * Waits until SIGINT or SIGTERM asks the process to end, then lets the caller go on.
 */
using System.Runtime.InteropServices;

namespace Nelvora.Backend;

internal static class BackendProgram
{
    public static async Task WaitForStop()
    {
        var told = new TaskCompletionSource();
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        await told.Task;

        void End(PosixSignalContext signal)
        {
            // Otherwise the signal would end the process before the caller could continue.
            signal.Cancel = true;
            told.TrySetResult();
        }
    }
}
