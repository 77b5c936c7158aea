using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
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

/// <summary>Asks whoever closes the game while the disk takes nothing, mostly since it is full: what was won since then would be lost.</summary>
[ScreenPlace(IsSystemPopup = true)]
public sealed class FullDiskPopup : PopUp
{
    public const string ScreenName = "FullDiskPopup";

    [Template(ScreenName)]
    public FullDiskPopup() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("The game can't save", height: 1072, Close,
                Meadow(Puzzled("tiger", x: -140), OnPath(Icon("chest", 210), 150)),
                Label("What you won last isn't saved yet. Free some space or let the game write in its folder, and it saves and closes.", LargeInk, 820, lines: 4).Top(496),
                Button("Close anyway", Leave).Bottom(64)))
            .With(this);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        (canvas.OverrideSorting, canvas.Layer) = (true, SortingLayers.WeakConnectionPopup);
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
