using System.Diagnostics;
using Core.Data.Runtime;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Notices;
using Nelvora.Game.Persistence;
using Nelvora.Game.Screens;

namespace Nelvora.Game.StartUp;

/// <summary>Finishes saving when the player closes the window: the game's last changes may still be on their way to the disk.</summary>
public static class LastSaves
{
    private const float Frame = 1 / 60f;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    /// <summary>Ends when the disk has it all, or takes too long.</summary>
    public static void Finish(GameHost host)
    {
        if (Write(host)?.IsOwing == true)
            Log.Error("the disk takes nothing: what was won since then is lost");
    }

    /// <summary>Closing the game again, while it still asks, means it.</summary>
    public static bool MayLeave(GameHost host)
    {
        if (host.IsQuitting || Write(host) is not { IsOwing: true } late || UIContainer.Instance?.screenManager is not { } screens
            || screens.IsScreenActive(FullDiskPopup.ScreenName))
            return true;
        screens.OpenScreen(FullDiskPopup.ScreenName, new FullDiskPopupArguments(() => late.IsOwing));
        // In a minimised window the player wouldn't see the question, and would lose unsaved progress by closing it again.
        host.Window?.BringBack();
        return false;
    }

    private static LateSaves? Write(GameHost host)
    {
        if (NelvoApplication.RootContext is not { } root)
            return null;
        var late = root.Container.Resolve<LateSaves>();
        var written = Write(root.Container.ResolveAll<IWritableDataModel>(), late);
        for (var watch = Stopwatch.StartNew(); !written.IsCompleted && watch.Elapsed < Patience;)
            host.RunFrame(Frame, isSeen: false);
        return late;
    }

    private static async Task Write(IWritableDataModel[] models, LateSaves late)
    {
        await Task.WhenAll(models.Select(static model => model.Written()));
        if (late.IsOwing)
            await late.TryAgain();
    }
}
