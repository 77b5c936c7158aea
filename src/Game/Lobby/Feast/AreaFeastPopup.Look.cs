/*
 * Builds the scene of the feast and the scenario that plays it. The constructor creates empty
 * layers for sky, light and island, which Initialize fills with the claimed area before the steps
 * need them. The scenario then brings in the scenery, the title and the bearers, lets them hand
 * over the prize, and closes the popup by itself. Small helpers make the lanterns and let the
 * guests cheer.
 */
using Data.DataBaseNS;
using Levels;
using Modules.Gift.Scripts;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Feast;

public sealed partial class AreaFeastPopup
{
    /// <summary>
    /// The template and AreaFeasts, which opens the popup, both use this constant, so they can't
    /// drift apart.
    /// </summary>
    public const string Address = "Popups/AreaFeastPopup";

    /// <summary>
    /// PurseSeconds passes between showing the purse and giving the prizes; CountSeconds keeps the
    /// result in view before the popup closes.
    /// </summary>
    private const float Hop = 70, BearersGround = 376, PurseSeconds = 0.25f, CountSeconds = 0.9f;

    /// <summary>How long the prize can be looked at before the player gets it.</summary>
    private const float SecondsToLook = 0.9f;

    /// <summary>
    /// The constructor doesn't place _light: Initialize puts it into _place, switched off, so that
    /// it can fade in later than the sky.
    /// </summary>
    private readonly SceneObject _place = Group(0, 0).Fill(), _light = Group(0, 0).Fill(), _island = Group(0, 0).Fill();
    private readonly LocalizedText _name = FeastTitle(""), _done = Tag("Area complete!", 640, Orange, 96);
    private readonly PrizeBearers _bearers = new();
    private readonly CoinPurse _purse = new(x: 0, y: 72);
    /// <summary>
    /// Stays null if the island has no AreaGain with lights; the scenario then skips that step.
    /// </summary>
    private AreaGain? _lights;

    [Template(Address)]
    public AreaFeastPopup()
    {
        SceneObject ribbon = _name.Whole, done = _done.Whole;
        var (fires, lanterns) = (Group(0, 0).At(0, 0), Lanterns());
        var (leftPaper, rightPaper, paperRain) = (Cannon(68), Cannon(112), Confetti());
        var fireworks = Rockets.Over(fires);
        Screen(
            Glass(),
            _place.Off(), fires, lanterns.Off(), _island.Off(), paperRain.Off(), ribbon.Off(),
            done.Top(392).Off(), _bearers.Bottom(BearersGround).Off(), _purse,
            Group(0, 0).Corner(Vector2.Zero, -20, 500).With(leftPaper),
            Group(0, 0).Corner(Vector2.UnitX, -20, 500).With(rightPaper))
            .With(this);
        // A touch anywhere hurries the feast.
        _island.Add(new CanvasGroup { BlocksRaycasts = false });
        // Steps inside Meanwhile don't hold up the next one. Haste.End stands before the handover,
        // so a touch during the opening doesn't rush the prize past the player; a new touch can
        // hurry the rest, and Close ends that too. Leave follows Give because its movement starts
        // where Come ended.
        _showScenario =
        [
            Sound(SoundFxType.Win), Show(_island), Meanwhile(Fade(_island, 1, 0.3f, from: 0)), Meanwhile(Fade(_place, 1, 0.45f, from: 0)),
            Meanwhile(ComeFrom(lanterns, y: 900, seconds: 0.6f)), ComeFrom(ribbon, y: 500, seconds: 0.45f),
            Call(() => _lights?.Appear().Forget()),
            // Not before the land by day has gone: its hills would cut through the light.
            Meanwhile(Fade(_light, 1, 0.45f, from: 0)),
            Call(() => fireworks.ExecuteSafe()), Call(Rejoice), Call(leftPaper.Play), Call(rightPaper.Play), Show(paperRain),
            Haptic(), Meanwhile(Pop(done)), Sound(SoundFxType.GiftSound), Call(_bearers.Come), Pause(SecondsToLook), Call(Haste.End),
            Haptic(), Sound(SoundFxType.GiftSound), Call(Rejoice), Call(ShowPurse), Pause(PurseSeconds),
            Call(() => _bearers.Give(_purse)), Meanwhile(Call(_bearers.Leave)), Pause(CountSeconds), Call(Close),
        ];
        _hideScenario = [Sink(SceneObject)];
    }

    [Sample("areaFeast")]
    public static ClaimedPack Garden()
    {
        // The balance already includes the prize, while Coins is the count before it: 782 + 200 =
        // 982.
        PlayerData.Coin = 982;
        return new(
            new()
            {
                Id = "Sunny Garden",
                NextBlockUnlockLevel = 15,
                Rewards = new GenericRewardsData(
                    [new GenericRewardData("basic", 0, (int)GiftType.Coin, 200), new GenericRewardData("basic", 4, (int)GiftType.Booster, 2)]),
            },
            Coins: 782);
    }

    private void ShowPurse()
    {
        // Without coins in the prize there is nothing to count, so the purse isn't shown.
        if (_hasCoins)
            _purse.Show();
    }

    /// <summary>All who live there, and the island with them.</summary>
    private void Rejoice()
    {
        // The island starts 70 units up and bounces down to its own place, so repeated calls don't
        // shift it.
        PartMotion.Of(_island).Offset(Vector2.Zero, 0.5f).From(new Vector2(0, Hop)).Ease(Ease.OutBounce);
        foreach (var guest in _island.GetAllInChildren<Breathing>())
        {
            guest.Acts = [Act.Dance, Act.Rejoice, Act.Laugh];
            guest.Plan(Act.Rejoice, 0.1f);
        }
    }

    /// <summary>Its edges are soft: it is never quite upright.</summary>
    private static Sprite Cord => GameHost.Current.Part<SpriteAtlas>().Bake(
        "lanternCord", new Vector2(8, 40), 0, default, static canvas => canvas.Round(2, 0, 6, 40, 0, Paints.Plain(Color.Hex("FFC93A"))));

    /// <summary>Lanterns that hang down from the upper edge, and sway.</summary>
    private static SceneObject Lanterns()
    {
        var lanterns = Group(0, 0).Top(0);
        foreach (var (x, cord, size) in ((float, float, float)[])[
            (-450, 640, 150), (-300, 540, 112), (450, 660, 150), (310, 530, 112), (-860, 560, 150), (860, 520, 150)])
        {
            // The group is twice as high as the cord and centred on the upper edge, so it turns
            // around the point where the cord hangs. With a cord of 640, it is 1280 high: the
            // lower half holds the cord, and the lantern hangs below its end.
            var lantern = Group(
                10, 2 * cord, Glow(size * 2.6f).Bottom(-size * 1.3f),
                Layer(Cord, 8, cord).Bottom(0), Icon("paperLantern", size).Bottom(-size))
                .At(x, 0);
            // Cord length and place vary the rhythm, so that the lanterns don't all sway in step:
            // a cord of 640 gives 640 % 7 = 3 and thus 4 seconds, one of 540 gives 3.6.
            lantern.Add(new Floating(height: 0, seconds: 3.4f + cord % 7 * 0.2f, swing: 2.4f, phase: x / 900));
            lanterns.Add(lantern);
        }
        return lanterns;
    }
}
