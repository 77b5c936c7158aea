/*
 * Drives text bubbles and chest bubbles through taps on three things in one scene. The star and
 * the gem run a command with their text, the chest sends a signal with its gifts, and the two
 * displayer managers open or close the bubbles. The constructor builds the scene anew for each
 * test, and the managers must be in it before the first tap.
 */
using Core.Signal;
using Data;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Gallery;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Bubbles;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Lobby;

public sealed class BubbleTests : IDisposable
{
    /// <summary>
    /// Three gifts make three viewers with a plus sign between neighbours, hence the (3, 2)
    /// expected below.
    /// </summary>
    private static readonly List<GiftData> Gifts = [new(5, 0, GiftType.Coin), new(2, 1, GiftType.Booster), new(1, 0, GiftType.Life)];

    private readonly ScreenHost _hand = new();
    private readonly SceneObject _star, _chest;

    public BubbleTests()
    {
        _star = Icon("star", 150);
        Pressable(_star, "star", () => Say("Shine!", _star));
        _chest = Icon("chest", 150);
        Pressable(_chest, "chest", () => SignalBus.Get<DisplayBubbleChestSignal>().Invoke(
            new(Gifts, default, _chest, (0, 1), BubbleChestDisplayKind.ChestToolTip),
            new TooltipAnalyticData("chest", true)));
        var gem = Icon("gem", 150).SceneObject;
        Pressable(gem, "gem", () => Say("Precious!", gem));
        _hand.Game.World.Add(Screen(_star.Top(900), gem.At(0, 0), _chest.Bottom(300)));
        _hand.Game.World.Add(new SceneObject("input").With(new InputManager()));
        _hand.Game.World.Add(new TextBubbleDisplayerManager().SceneObject);
        _hand.Game.World.Add(new BubbleChestDisplayerManager().SceneObject);
        _hand.Run(0.1f);
    }

    public void Dispose() => _hand.Dispose();

    private static void Say(string text, SceneObject thing) =>
        new CreateTextBubbleDisplayerWithLocalizedTextCommand(text, thing, default, (1, 1)).Execute();

    [Fact]
    public void ATapOnTheThingClosesItsBubbleAndOneOnAnotherOpensThat()
    {
        _hand.Tap("star");
        Assert.True(_hand.Shows("Shine!"));
        // The same command runs again here, so it has to be noticed that the open bubble belongs
        // to this star.
        _hand.Tap("star");
        Assert.False(_hand.Shows("Shine!"));
        _hand.Tap("star");
        Assert.True(_hand.Shows("Shine!"));
        _hand.Tap("gem");
        Assert.Equal((false, true), (_hand.Shows("Shine!"), _hand.Shows("Precious!")));
    }

    [Fact]
    public void ABubbleThatWentWithItsThingCanBeOpenedAgain()
    {
        _hand.Tap("star");
        // The star goes while its bubble is open. If the bubble still clung to it, the next one
        // could fail to open.
        _star.Destroy();
        _hand.Run(0.1f);
        _hand.Tap("gem");
        Assert.True(_hand.Shows("Precious!"));
    }

    [Fact]
    public void AChestShowsEachGiftOnce()
    {
        _hand.Tap("chest");
        Assert.Equal((3, 2), Shown());
        _hand.Tap("chest");
        Assert.Equal((0, 0), Shown());
        _hand.Tap("chest");
        // Leftovers of the closed bubble would raise the counts here.
        Assert.Equal((3, 2), Shown());

        (int Gifts, int Signs) Shown() =>
            (_chest.GetAllInChildren<SimpleGiftDataViewer>().Count, _chest.GetAllInChildren<Text>().Count(static text => text.Value == "+"));
    }
}
