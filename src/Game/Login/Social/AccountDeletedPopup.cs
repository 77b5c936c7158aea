using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Login;

/// <summary>Tells why another game begins: the player may have deleted the account on another device. The start has no screens yet.</summary>
public static class AccountDeletedPopup
{
    private const int AboveTheStart = 310;

    /// <summary>Shows the popup. Completes when the player has read it.</summary>
    public static async Task Tell()
    {
        var read = new TaskCompletionSource();
        var popup = Build(() => read.TrySetResult());
        GameHost.Current.World.Add(popup);
        await read.Task;
        popup.Destroy();
    }

    [Sample("accountDeleted")]
    public static SceneObject Example() => Build(static () => { });

    private static SceneObject Build(Action close)
    {
        var popup = Screen(
            Shade(),
            Notice("Account deleted", close: null, [Sad("bear")],
                Label("Your account was deleted, and its game with it.", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
                Button("OK", close).Bottom(NoticeButton)).At(0, 0));
        var canvas = popup.Get<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = AboveTheStart;
        return popup;
    }
}
