using Core.Signal;
using Data;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Bubbles;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Samples;

/// <summary>Each bubble, from things in the middle and at the edges. A tap elsewhere closes it.</summary>
internal static class BubblesPage
{
    private const string Words = "Levels pay twice as much while the clock runs";

    [Sample("bubbles")]
    public static SceneObject Sample()
    {
        var page = Screen(DaySky(),
            Thing("star", 80, static thing => new CreateTextBubbleDisplayerWithLocalizedTextCommand(Words, thing, default, (1, -1)).Execute()).Top(160, -420),
            Thing("lightning", 80, static thing => Say(thing, BubbleTextDisplayKind.PreBoosterButtonToolTip)).Top(700, 420),
            Thing("x2", 120, static thing => CreateTextDynamicBubbleDisplayerWithLocalizedTextCommand.CreateDynamicBubbleDisplayer(Words, thing, 3, 3).Execute()).At(0, 0),
            Thing("chest", 160, static thing => SignalBus.Get<DisplayBubbleChestSignal>().Invoke(
                new(Gifts, new(0, 60), thing, (0, 1), BubbleChestDisplayKind.BubbleChestDisplayer), new TooltipAnalyticData("sample", true))).Bottom(400));
        foreach (var manager in (SceneObject[])[new InputManager(), new TextBubbleDisplayerManager(), new DynamicX2TextBubbleDisplayerManager(), new BubbleChestDisplayerManager()])
            page.Add(manager);
        return page;
    }

    private static List<GiftData> Gifts { get; } = [new(250, 0, GiftType.Coin), new(2, 1, GiftType.Booster), new(900, 0, GiftType.LimitlessLife)];

    private static SceneObject Thing(string icon, float size, Action<SceneObject> tell)
    {
        var thing = Icon(icon, size).SceneObject;
        return Pressable(thing, icon, () => tell(thing)).SceneObject;
    }

    private static void Say(SceneObject thing, BubbleTextDisplayKind kind) =>
        SignalBus.Get<DisplayBubbleMessageSignal>().Invoke(new BubbleDisplayerInfo(Words, new(0, 60), thing, (1, 1), kind));
}
