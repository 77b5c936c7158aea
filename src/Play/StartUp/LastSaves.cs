using System.Diagnostics;
using Core.Data.Runtime;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Persistence;

namespace Nelvora.Game.StartUp;

/// <summary>What was saved in the game's last moments is still on its way to the disk when the player closes the window.</summary>
public static class LastSaves
{
    private const float Frame = 1 / 60f;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    /// <summary>Ends when the disk has it all, or takes too long.</summary>
    public static void Finish(GameHost host)
    {
        if (NelvoApplication.RootContext is not { } root)
            return;
        var late = root.Container.Resolve<LateSaves>();
        var written = Finish(root.Container.ResolveAll<IWritableDataModel>(), late);
        for (var watch = Stopwatch.StartNew(); !written.IsCompleted && watch.Elapsed < Patience;)
            host.RunFrame(Frame, isDrawn: false);
        if (late.IsOwing)
            Log.Error("the disk is full: what was won since it filled is lost");
    }

    private static async Task Finish(IWritableDataModel[] models, LateSaves late)
    {
        await Task.WhenAll(models.Select(static model => model.Written()));
        if (late.IsOwing)
            await late.TryAgain();
    }
}
