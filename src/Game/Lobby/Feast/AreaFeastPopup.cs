using System.Numerics;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Lobby.Pages;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>The last level of an area is won: its island once more, with fireworks over it, and its prize. Behind it the next area waits already.</summary>
public sealed class AreaFeastPopup : PopupViewBase, IPopupDataInitializable<ContentBlockViewData>
{
    public const string Address = "Popups/AreaFeastPopup";

    private static readonly (string Color, float X, float Y, float After)[] Rockets =
        [("FFD84A", -330, 560, 0.1f), ("FF8FAB", 320, 660, 0.35f), ("6FD6FF", -60, 760, 0.4f), ("A6F25B", 390, 420, 0.45f), ("FF8FAB", -400, 330, 0.5f), ("FFD84A", 120, 620, 0.6f)];

    private readonly SceneObject _place = Group(0, 0).Fill(), _island = Group(0, 0).Fill(), _chest, _claim;
    private readonly LocalizedText _name = FeastTitle(""), _done = Tag("Area complete!", 640, Orange, 96);
    private readonly FloatingRewards _prizes = new(250);
    private readonly CollectablesView _collected;
    private ContentBlockViewData? _block;
    private IGenericRewardsDataFlowHandler? _lobby;

    [Template(Address)]
    public AreaFeastPopup()
    {
        SceneObject ribbon = _name.Whole, done = _done.Whole;
        _chest = _prizes.SceneObject;
        _claim = Button("Claim", Claim).SceneObject;
        var sky = Group(0, 0).At(0, 0);
        var fireworks = Loop([.. Rockets.SelectMany(rocket => Fire(sky, rocket.Color, rocket.X, rocket.Y, rocket.After)), Wait(1.2f)]);
        Screen(Glass(), _place, _island, sky, Confetti(), ribbon, done.Top(392), _chest.Bottom(440), _claim.Bottom(FeastButton)).With(this);
        _collected = CollectablesView.Over(SceneObject);
        SceneObject.Add(fireworks);
        _showScenario =
        [
            Hide(_chest, _claim, done), Sound(SoundFxType.Win), Meanwhile(Fade(_place, 1, 0.4f, from: 0)), Call(Rise), ComeFrom(ribbon, y: 500, seconds: 0.5f), Pop(done), Call(() => fireworks.ExecuteSafe()),
            Wait(0.5f), Sound(SoundFxType.GiftSound), Pop(_chest), Wait(0.2f), Pop(_claim),
        ];
        _hideScenario = [Fade(SceneObject, 0, 0.4f)];
    }

    [Sample("areaFeast")]
    public static ContentBlockViewData Garden() => new()
    {
        Id = "Sunny Garden",
        State = ContentBlockState.Claimable,
        NextBlockUnlockLevel = 15,
        Rewards = new GenericRewardsData([new GenericRewardData("basic", 0, (int)GiftType.Coin, 200), new GenericRewardData("basic", 4, (int)GiftType.Booster, 2)]),
    };

    [Inject]
    public void Receive(IGenericRewardsDataFlowHandler? lobby = null) => _lobby = lobby;

    public void Initialize(ContentBlockViewData data)
    {
        _block = data;
        var look = IslandLook.Of(data.Scenery);
        _place.Add(NightSky());
        _island.Add(AreaScenery.Of(look));
        _name.SetLocalization(data.Id, data.Id);
        if (data.NextBlockUnlockLevel == 0)
            _done.SetLocalization("All levels complete!", "All levels complete!");
        _prizes.SetRewards(data.Rewards, new TooltipAnalyticData(true));
    }

    private static IEnumerable<BaseCommand> Fire(SceneObject sky, string color, float x, float y, float after)
    {
        var burst = Firework(Color.Hex(color));
        sky.Add(Group(0, 0).At(x, y).With(burst));
        return [Wait(after), Call(burst.Play)];
    }

    /// <summary>Heavy as it is, it swings a little too high, and sinks back.</summary>
    private void Rise() => PartMotion.Of(_island).Offset(Vector2.Zero, 0.75f).From(new Vector2(0, -1300)).Ease(Ease.OutBack);

    private void Claim()
    {
        if (PackPrizes.Take(_block, _lobby) is { } rewards)
            Collect(rewards).Forget();
    }

    private async Task Collect(GenericRewardsData rewards)
    {
        try
        {
            _claim.Active = _chest.Active = false;
            await _collected.PlayCollectAnimation(_chest.Transform.Position, rewards);
        }
        finally
        {
            Close();
            // In the lobby the player sees his coins arrive, and their number grow.
            _lobby?.PlayRewardsClaim(rewards.Rewards, payload: null, claimChestSilently: false).Forget();
        }
    }
}
