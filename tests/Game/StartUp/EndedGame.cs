using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Tests.StartUp;

internal static class EndedGame
{
    private const int PatienceInMilliseconds = 30_000;

    /// <summary>Signals and the container outlive a host: whoever was still there would meet the next test.</summary>
    public static void End(this GameHost host)
    {
        var isOver = NelvoApplication.Shutdown();
        Assert.True(SpinWait.SpinUntil(() =>
        {
            host.RunFrame(0.02f);
            return isOver.IsCompleted;
        }, PatienceInMilliseconds));
        host.Dispose();
    }
}
