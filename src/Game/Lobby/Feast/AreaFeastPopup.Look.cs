using System.Numerics;
using Modules.Gift.Scripts;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Feast;

public sealed partial class AreaFeastPopup
{
    public const string Address = "Popups/AreaFeastPopup";

    private const float CloudsMeet = 0.5f, CloudsPart = 1, Shines = 0.38f, Hop = 70, OutOfSight = 800;

    /// <summary>At the new island: then the lobby takes over by itself.</summary>
    private const float SecondsToLook = 4;

    /// <summary>Where clouds lie in front of the next area, and how wide they are: they leave a gap in the middle.</summary>
    private static readonly (float X, float Y, float Width)[] FarClouds =
    [
        (-330, 1130, 760), (300, 1090, 820), (-60, 1000, 900), (-470, 760, 820), (440, 800, 760), (60, 700, 860), (-430, 430, 700),
        (470, 480, 760), (-560, 130, 700), (560, 160, 720), (-520, -170, 760), (560, -190, 700), (-330, -470, 760), (390, -500, 820),
        (30, -620, 860), (-470, -840, 800), (420, -880, 760), (-80, -1080, 900), (420, -1160, 800),
    ], NearClouds =
    [
        (-420, 1240, 1000), (470, 1260, 1100), (-620, 930, 1000), (640, 960, 900), (-700, 560, 900), (700, 620, 1000), (-790, 170, 960),
        (800, 250, 900), (-760, -260, 1000), (780, -150, 960), (-640, -620, 960), (650, -560, 1000), (-540, -980, 1100), (560, -1010, 1000),
        (0, -1290, 1100), (10, 1230, 900),
    ];

    private readonly SceneObject _place = Group(0, 0, NightSky()).Fill(), _island = Group(0, 0).Fill(), _nextSky = Group(0, 0).Fill(), _nextIsland = Group(0, 0).Fill();
    private readonly LocalizedText _name = FeastTitle(""), _done = Tag("Area complete!", 640, Orange, 96), _nextName = FeastTitle("");
    private readonly FloatingRewards _prizes = new(250);
    private readonly ScenarioBase _feastScenario, _landingScenario, _goHomeScenario;
    private readonly Image[] _farClouds = Clouds(FarClouds), _nearClouds = Clouds(NearClouds);

    [Template(Address)]
    public AreaFeastPopup()
    {
        var isNew = Tag("", 460, Orange, 96);
        isNew.SetLocalization("level_complete_unlock_content_block", "New area");
        SceneObject ribbon = _name.Whole, done = _done.Whole, nextRibbon = _nextName.Whole, newTag = isNew.Whole;
        SceneObject chest = _prizes.SceneObject, claim = Button("Claim", Claim).SceneObject, go = Button("Let's go!", Close).SceneObject;
        var (fires, confetti, clouds, dust) = (Group(0, 0).At(0, 0), Confetti(), Group(0, 0, [.. _farClouds, .. _nearClouds]).At(0, 0), Sparkles(900));
        var window = GameHost.Current.Part<CanvasRenderer>().ScreenUnits;
        clouds.Transform.LocalScale = new(MathF.Max(window.X / CanvasRenderer.DesignWidth, window.Y / CanvasRenderer.DesignHeight));
        var (leftPaper, rightPaper) = (Cannon(68), Cannon(112));
        var fireworks = Rockets.Over(fires);
        Screen(
            Glass(),
            _place.Off(), _island.Off(), fires, confetti.Off(), ribbon.Off(), done.Top(392).Off(), chest.Bottom(440).Off(), claim.Bottom(FeastButton).Off(),
            _nextSky.Off(), Group(0, 0).At(0, 40).With(dust), _nextIsland.Off(),
            Group(0, 0).Corner(Vector2.Zero, -20, 500).With(leftPaper), Group(0, 0).Corner(Vector2.UnitX, -20, 500).With(rightPaper), clouds.Off(), nextRibbon.Off(), newTag.Top(392).Off(), go.Bottom(FeastButton).Off())
            .With(this);
        _feastScenario =
        [
            Sound(SoundFxType.Win), Show(_place, _island, confetti), Meanwhile(Emerge(SceneObject, seconds: 0.35f)), ComeFrom(ribbon, y: 500, seconds: 0.4f),
            Call(() => fireworks.ExecuteSafe()), Call(Jump), Meanwhile(Pop(done)), Wait(0.15f), Sound(SoundFxType.GiftSound), Meanwhile(Pop(chest)), Wait(0.25f), Pop(claim),
        ];
        _landingScenario =
        [
            Hide(chest, claim), Sound(SoundFxType.CurtainClosing), Call(GatherClouds), Show(clouds), Wait(CloudsMeet - 0.15f),
            Show(_nextSky), Emerge(_nextSky, seconds: Shines), Hide(_place, _island, fires, confetti, ribbon, done), Call(EnterArea), Call(PartClouds), Sound(SoundFxType.CurtainOpening), Wait(0.15f), Call(Land), Wait(0.3f),
            Meanwhile(ComeFrom(nextRibbon, y: 500, seconds: 0.4f)), Wait(0.2f), Call(dust.Play), Call(leftPaper.Play), Call(rightPaper.Play), Haptic(), Sound(SoundFxType.Win), Meanwhile(Pop(newTag)), Wait(0.1f),
            Call(() => _hideScenario = _goHomeScenario), Pop(go), Hide(clouds), Wait(SecondsToLook), Call(Close),
        ];
        _hideScenario = [Sink(SceneObject)];
        _goHomeScenario =
        [
            Meanwhile(Move(nextRibbon, y: OutOfSight, seconds: 0.3f)), Meanwhile(Move(newTag, y: OutOfSight, seconds: 0.3f)), Move(go, y: -OutOfSight, seconds: 0.3f),
            Hide(_nextSky, _nextIsland), Call(UncoverLobby), Fade(SceneObject, 0, 0.45f),
        ];
    }

    [Sample("areaFeast")]
    public static AreaNews Garden() => new(
        new()
        {
            Id = "Sunny Garden",
            State = ContentBlockState.Claimable,
            NextBlockUnlockLevel = 15,
            Rewards = new GenericRewardsData([new GenericRewardData("basic", 0, (int)GiftType.Coin, 200), new GenericRewardData("basic", 4, (int)GiftType.Booster, 2)]),
        },
        ToyTown().Next);

    [Sample("newPlace")]
    public static AreaNews ToyTown() => new(null, new() { name = "Toy Town", background = new() { androidRef = "toyTown" } });

    /// <summary>For joy.</summary>
    private void Jump() => PartMotion.Of(_island).Offset(Vector2.Zero, 0.5f).From(new Vector2(0, Hop)).Ease(Ease.OutBounce);

    private static Image[] Clouds((float X, float Y, float Width)[] places) => [.. places.Select(static cloud => Icon("cloudBank", cloud.Width).At(cloud.X, cloud.Y))];

    /// <summary>They have the light of the place that they hide; the farther ones more of it.</summary>
    private void TintClouds(IslandLook next)
    {
        foreach (var (clouds, light, share) in ((Image[], string, float)[])[(_farClouds, next.Sky[2], 0.62f), (_nearClouds, next.Sky[3], 0.5f)])
            Array.ForEach(clouds, cloud => cloud.Tint = Color.Lerp(Color.White, Color.Hex(light), share));
    }

    private void GatherClouds()
    {
        foreach (var cloud in (ReadOnlySpan<Image>)[.. _farClouds, .. _nearClouds])
            _ = PartMotion.Of(cloud).Offset(Vector2.Zero, CloudsMeet).From(Aside(cloud)).Ease(Ease.OutCubic);
    }

    /// <summary>The nearer ones are faster.</summary>
    private void PartClouds()
    {
        foreach (var (clouds, seconds) in ((Image[], float)[])[(_farClouds, CloudsPart), (_nearClouds, 0.75f * CloudsPart)])
            Array.ForEach(clouds, cloud => PartMotion.Of(cloud).Offset(Aside(cloud), seconds).Ease(Ease.InOutSine));
    }

    /// <summary>Out of sight, away from the middle.</summary>
    private static Vector2 Aside(SceneObject cloud) => OutOfSight * 1.6f * Vector2.Normalize(Placing.RectOf(cloud).AnchoredPosition);

    /// <summary>Heavy as it is, it sinks a little too low, and swings back.</summary>
    private void Land() => PartMotion.Of(_nextIsland).Offset(Vector2.Zero, 0.8f).From(new Vector2(0, 1700)).Ease(Ease.OutBack, 1);
}
