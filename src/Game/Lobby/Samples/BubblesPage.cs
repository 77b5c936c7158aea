/*
 * Puts four things on a page, each of which opens a bubble when pressed, two through commands and
 * two through signals. The constructor also adds the input manager and the bubble managers, so
 * they are in place before OnStart presses three of the things. Thing builds each of them and
 * hands the pressed object to its handler, which passes it on as what the bubble belongs to.
 */
using Core.Signal;
using Data;
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lobby.Bubbles;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Samples;

/// <summary>Shows each kind of bubble, at things in the middle and at the edges. A tap elsewhere closes them.</summary>
internal sealed class BubblesPage : Component
{
    private const string Words = "Levels pay twice as much while the clock runs";

    private static readonly List<GiftData> Gifts = [new(250, 0, GiftType.Coin), new(2, 1, GiftType.Booster), new(900, 0, GiftType.LimitlessLife)];

    /// <summary>
    /// Kept only for OnStart, which presses them. The star isn't kept, so its bubble waits for a
    /// tap.
    /// </summary>
    private readonly SceneObject _lightning, _doubled, _chest;

    private BubblesPage()
    {
        var page = Screen(DaySky(),
            Thing("star", 90, static thing => new CreateTextBubbleDisplayerWithLocalizedTextCommand(Words, thing, default, (1, -1)).Execute())
                .Top(160, -420),
            _lightning = Thing("lightning", 160, static thing =>
                SignalBus.Get<DisplayBubbleMessageSignal>().Invoke(
                    new(Words, new(0, 80), thing, (1, 1), BubbleTextDisplayKind.PreBoosterButtonToolTip)))
                    .Top(700, 420),
            _doubled = Thing("x2", 160, static thing =>
                CreateTextDynamicBubbleDisplayerWithLocalizedTextCommand.CreateDynamicBubbleDisplayer(Words, thing, 3, 3).Execute())
                .At(0, 0),
            _chest = Thing("chest", 220, static thing => SignalBus.Get<DisplayBubbleChestSignal>().Invoke(
                new(Gifts, new(0, 100), thing, (0, 1), BubbleChestDisplayKind.BubbleChestDisplayer),
                new TooltipAnalyticData("sample", isValid: true)))
                    .Bottom(300))
            .With(this);
        page.Add(new SceneObject("input").With(new InputManager()))
            .Add(new TextBubbleDisplayerManager().SceneObject)
            .Add(new DynamicX2TextBubbleDisplayerManager().SceneObject)
            .Add(new BubbleChestDisplayerManager().SceneObject);
    }

    [Sample("bubbles")]
    public static SceneObject Sample() => new BubblesPage();

    protected override void OnStart()
    {
        // Clicking the buttons takes the same path as a tap, so the handlers above are the single
        // place where bubbles are described. It relies on Pressable having put a Button on what
        // Thing returns.
        foreach (var thing in (SceneObject[])[_lightning, _doubled, _chest])
            thing.Get<Button>()!.Click();
    }

    /// <summary>
    /// The handler gets its object as an argument, which lets the lambdas in the constructor be
    /// static: they can't read fields that aren't assigned yet.
    /// </summary>
    private static SceneObject Thing(string icon, float size, Action<SceneObject> tell)
    {
        var thing = Icon(icon, size).SceneObject;
        return Pressable(thing, icon, () => tell(thing)).SceneObject;
    }
}
