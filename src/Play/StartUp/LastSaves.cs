using System.Diagnostics;
using Core.Data.Runtime;
using Nelvora.Core.Files;
using Nelvora.Core.StartUp;
using Nelvora.Game.Notices;
using Nelvora.Game.Persistence;
using Nelvora.Game.Screens;
using RealtimeNotification.Runtime.OfflineBuffer;

namespace Nelvora.Game.StartUp;

/// <summary>Finishes saving when the player closes the window: the game's last changes may still be on their way to the disk.</summary>
public static class LastSaves
{
    private const float Frame = 1 / 60f;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    /// <summary>Ends when the disk has it all, or takes too long.</summary>
    public static void Finish(GameHost host)
    {
        if (Write(host)?.HasFailedWrites == true)
            Log.Error("the disk takes nothing: what was won since then is lost");
    }

    /// <summary>Warns the player before unsaved progress is lost. Closing the window a second time ends the game anyway.</summary>
    public static bool MayLeave(GameHost host)
    {
        if (host.IsQuitting || Write(host) is not { HasFailedWrites: true } late || UIContainer.Instance?.screenManager is not { } screens
            || screens.IsScreenActive(FullDiskPopup.ScreenName))
            return true;
        screens.OpenScreen(FullDiskPopup.ScreenName, new FullDiskPopupArguments(() => late.HasFailedWrites));
        // In a minimised window the player wouldn't see the question, and would lose unsaved progress by closing it again.
        host.Window?.BringBack();
        return false;
    }

    private static LateSaves? Write(GameHost host)
    {
        if (NelvoApplication.RootContext is not { } root)
            return null;
        var late = root.Container.Resolve<LateSaves>();
        var written = Write(root.Container.ResolveAll<IWritableDataModel>(), root.Container.Resolve<BufferStorageManager>(), late);
        for (var watch = Stopwatch.StartNew(); !written.IsCompleted && watch.Elapsed < Patience;)
            host.RunFrame(Frame, isSeen: false);
        return late;
    }

    private static async Task Write(IWritableDataModel[] models, BufferStorageManager messages, LateSaves late)
    {
        await Task.WhenAll(models.Select(static model => model.Written()).Append(messages.Written()));
        await FileSystemUtility.Settle();
        if (late.HasFailedWrites)
            await late.TryAgain();
    }
}
