using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Notices;

public sealed class FullDiskPopupArguments(Func<bool> isFull) : ScreenArguments
{
    public Func<bool> IsFull => isFull;
}

/// <summary>
/// Asks the player before the game closes while nothing can be written, mostly because the disk is full. Everything won since then would be lost.
/// </summary>
[ScreenPlace(IsSystemPopup = true)]
public sealed class FullDiskPopup : PopUp
{
    public const string ScreenName = "FullDiskPopup";

    [Template(ScreenName)]
    public FullDiskPopup() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice("The game can't save", Close, [Puzzled("tiger", x: -110), Beside("chest")],
                Label(
                    "What you won last isn't saved yet. Free some space or let the game write in its folder, and it saves and closes.",
                    LargeInk, NoticeWords, lines: 5)
                    .Top(NoticeTop),
                Button("Close anyway", Leave).Bottom(NoticeButton)))
            .With(this);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.WeakConnectionPopup;
        if (screenArguments is FullDiskPopupArguments arguments)
            LeaveWhenAllIsSaved(arguments.IsFull).Forget();
    }

    private async Task LeaveWhenAllIsSaved(Func<bool> isFull)
    {
        await Wait.Until(() => !IsOpen() || !isFull(), Token);
        if (IsOpen())
            Leave();
    }

    private static bool IsOpen() => UIContainer.Instance?.screenManager?.IsScreenActive(ScreenName) == true;
    private static void Leave() => GameHost.Current.Quit();
}
