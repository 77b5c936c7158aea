using System.Numerics;
using Levels;
using Modules.Gift.Scripts;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Lobby.Pages;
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
    public const string Address = "Popups/AreaFeastPopup";

    private const float Hop = 70, OutOfSight = 800, BearersGround = 376, PurseSeconds = 0.25f, CountSeconds = 0.6f, LandSeconds = 0.5f;

    /// <summary>The pause before the travellers set out, and how long before their arrival the island's name leaves.</summary>
    private const float SecondsToLook = 0.15f, NameLeaves = 0.3f;

    private readonly SceneObject _place = Group(0, 0).Fill(), _light = Group(0, 0).Fill(), _island = Group(0, 0).Fill(),
        _nextSky = Group(0, 0).Fill(), _nextIsland = Group(0, 0).Fill();
    private readonly LocalizedText _name = FeastTitle(""), _done = Tag("Area complete!", 640, Orange, 96), _nextName = FeastTitle("");
    private readonly PrizeBearers _bearers = new();
    private readonly Travellers _travellers = new();
    private readonly CoinPurse _purse = new(x: 0, y: 72);
    private readonly ScenarioBase _feastScenario, _thanksScenario, _landingScenario, _goHomeScenario;
    private readonly AreaClouds _clouds = new();

    [Template(Address)]
    public AreaFeastPopup()
    {
        var isNew = Tag("", 460, Orange, 96);
        isNew.SetLocalization("level_complete_unlock_content_block", "New area");
        SceneObject ribbon = _name.Whole, done = _done.Whole, nextRibbon = _nextName.Whole,
            newTag = isNew.Whole, claim = Button("Claim", Claim).SceneObject;
        var (fires, lanterns, dust) = (Group(0, 0).At(0, 0), Lanterns(), Sparkles(900));
        var (leftPaper, rightPaper, paperRain) = (Cannon(68), Cannon(112), Confetti());
        var fireworks = Rockets.Over(fires);
        Screen(
            Glass(),
            _place.Off(), fires, lanterns.Off(), _island.Off(), paperRain.Off(), ribbon.Off(),
            done.Top(392).Off(), _bearers.Bottom(BearersGround).Off(), claim.Bottom(FeastButton).Off(), _purse,
            _nextSky.Off(), Group(0, 0).At(0, 40).With(dust), _nextIsland.Off(), _travellers.Bottom(BearersGround).Off(),
            Group(0, 0).Corner(Vector2.Zero, -20, 500).With(leftPaper),
            Group(0, 0).Corner(Vector2.UnitX, -20, 500).With(rightPaper), _clouds.Off(), nextRibbon.Off(), newTag.Top(392).Off())
            .With(this);
        // A touch anywhere hurries the feast.
        foreach (var island in (SceneObject[])[_island, _nextIsland])
            island.Add(new CanvasGroup { BlocksRaycasts = false });
        _feastScenario =
        [
            Call(ClearLobby), Wait(AreaFeastSignal.SecondsToMakeRoom), Sound(SoundFxType.Win),
            Show(_island), Meanwhile(Fade(_place, 1, 0.45f, from: 0)),
            Meanwhile(ComeFrom(lanterns, y: 900, seconds: 0.6f)), ComeFrom(ribbon, y: 500, seconds: 0.45f), Call(FillLobby),
            // Not before the land by day has gone: its hills would cut through the light.
            Meanwhile(Fade(_light, 1, 0.45f, from: 0)),
            Call(() => fireworks.ExecuteSafe()), Call(Rejoice), Call(leftPaper.Play), Call(rightPaper.Play), Show(paperRain),
            Haptic(), Meanwhile(Pop(done)), Sound(SoundFxType.GiftSound), Call(_bearers.Come), Pop(claim), Call(Haste.End),
        ];
        _thanksScenario =
        [
            Hide(claim), Haptic(), Sound(SoundFxType.GiftSound), Call(Rejoice), Wait(PurseSeconds),
            Call(() => _bearers.Give(_purse)), Meanwhile(Call(_bearers.Leave)), Wait(CountSeconds), Call(GoOn),
        ];
        _landingScenario =
        [
            Sound(SoundFxType.CurtainClosing), Call(_clouds.Gather), Call(SinkIsland), Wait(AreaClouds.MeetSeconds),
            Hide(_place, _island, fires, paperRain, lanterns, ribbon, done, _bearers.SceneObject, _purse.SceneObject),
            Show(_nextSky, _travellers.SceneObject),
            Call(EnterArea),
            Call(_clouds.Part), Sound(SoundFxType.CurtainOpening), Wait(0.3f), Call(Land),
            Wait(LandSeconds / 2), Call(dust.Play), Haptic(), Wait(LandSeconds / 2),
            Meanwhile(ComeFrom(nextRibbon, y: 500, seconds: 0.4f)), Wait(0.2f), Call(leftPaper.Play),
            Call(rightPaper.Play), Haptic(), Sound(SoundFxType.Win), Pop(newTag),
            Hide(_clouds.SceneObject), Call(() => _hideScenario = _goHomeScenario), Wait(SecondsToLook), Call(Close),
        ];
        _hideScenario = [Sink(SceneObject)];
        // With the paper that still falls: the lobby waits for nothing else.
        ScenarioBase nameLeaves =
        [
            Wait(Travellers.Seconds - NameLeaves),
            Meanwhile(Fade(leftPaper.SceneObject, 0, NameLeaves)),
            Meanwhile(Fade(rightPaper.SceneObject, 0, NameLeaves)),
            Meanwhile(Move(nextRibbon, y: OutOfSight, seconds: NameLeaves)), Move(newTag, y: OutOfSight, seconds: NameLeaves),
        ];
        _goHomeScenario =
        [
            Call(() => nameLeaves.ExecuteSafe()), Call(() => _travellers.GoAhead(_nextIsland.GetInChildren<ContentBlockBackgroundView>())),
            Hide(_nextSky, _nextIsland, _travellers.SceneObject), Call(FillLobby),
        ];
    }

    [Sample("areaFeast")]
    public static AreaNews Garden() => new(
        new()
        {
            Id = "Sunny Garden",
            State = ContentBlockState.Claimable,
            NextBlockUnlockLevel = 15,
            Rewards = new GenericRewardsData(
                [new GenericRewardData("basic", 0, (int)GiftType.Coin, 200), new GenericRewardData("basic", 4, (int)GiftType.Booster, 2)]),
        },
        ToyTown().Next);

    [Sample("newPlace")]
    public static AreaNews ToyTown() => new(Done: null, new() { name = "Toy Town", background = new() { androidRef = "toyTown" } });

    /// <summary>All who live there, and the island with them.</summary>
    private void Rejoice()
    {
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
            var lantern = Group(
                10, 2 * cord, Glow(size * 2.6f).Bottom(-size * 1.3f),
                Layer(Cord, 8, cord).Bottom(0), Icon("paperLantern", size).Bottom(-size))
                .At(x, 0);
            lantern.Add(new Floating(height: 0, seconds: 3.4f + cord % 7 * 0.2f, swing: 2.4f, phase: x / 900));
            lanterns.Add(lantern);
        }
        return lanterns;
    }

    /// <summary>Lets the island sink into the clouds.</summary>
    private void SinkIsland()
    {
        if (!_island.Active)
            return;
        _ = PartMotion.Of(_island).Scale(0.5f, AreaClouds.MeetSeconds).Ease(Ease.InOutSine);
        _ = PartMotion.Of(_island).Offset(new Vector2(0, -OutOfSight / 2), AreaClouds.MeetSeconds).Ease(Ease.InOutSine);
    }

    /// <summary>Heavy as it is, it sinks a little too low, and swings back.</summary>
    private void Land()
    {
        _ = PartMotion.Of(_nextIsland).Offset(Vector2.Zero, LandSeconds).From(new Vector2(0, 1700)).Ease(Ease.OutBack, 1);
        AreaScenery.JumpOut(_nextIsland, LandSeconds);
        _travellers.Bounce(LandSeconds * 0.7f);
    }
}
