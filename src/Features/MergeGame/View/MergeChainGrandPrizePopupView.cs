/*
 * Builds the celebration of the garden's grand prize order and plays it when the component is
 * enabled. The constructor places the scenery, the animals, the rewards and the button, then
 * composes _arrival from them, and OnEnable only runs that scenario. The garden must already have
 * a GrandPrizeOrder, which the caller checks before it creates this view. The view doesn't close
 * itself: the button just calls the claim action it was given.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>Celebrates the last wish, which grows out of the meadow.</summary>
internal sealed class MergeChainGrandPrizePopupView : Component
{
    /// <summary>
    /// Ground is the height that the hills, the animals and the wish share. The wish's square is
    /// centred at -290 + 1080 / 2 = 250, which puts its lower edge on the ground.
    /// </summary>
    private const float Size = 1080, Ground = -290;

    private readonly ScenarioBase _arrival;

    public MergeChainGrandPrizePopupView(MergeGarden garden, Action claim)
    {
        var order = garden.OrdersController.GrandPrizeOrder!;
        var rewards = new StandingRewards(940, 250, Stand.Stump);
        SceneObject title = FeastTitle("Grand prize", EventLooks.BloomGarden).Whole,
            sky = Group(0, 0).At(0, 0),
            wish = Icon(garden.PictureOf(order.Item), Size).At(0, -0.077f * Size).SceneObject,
            place = Group(Size, Size, wish);
        SceneObject friends = Standing(ArmInArm("koala", "pig", 300, 0.1f), -350, Ground - 60),
            tiger = Standing(Glad("tiger", 330, 0.9f), 345, Ground - 60);
        SceneObject prizes = rewards.At(0, -560).SceneObject,
            button = Button("Claim", claim).Bottom(FeastButton).SceneObject;
        var (fireworks, earth, left, right) = (Rockets.Over(sky), Sparkles(900), Cannon(68), Cannon(112));
        // The mask cuts the wish off at the edges of its square. The wish starts a full Size
        // lower, so it is hidden at first and seems to rise out of the ground.
        place.Add(new Mask());
        Group(0, 0, AreaSky(IslandLook.BloomGardenInGold, raised: 330), Confetti(), Moment(title, close: null,
            Burst(2400).At(0, 220), sky, CastleHill.Behind(Ground), place.At(0, Ground + Size / 2), CastleHill.Before(Ground),
            Group(0, 0).At(0, Ground + 40).With(earth), Twinkles(1000, 800).At(0, 220), friends, tiger, prizes, button),
            Group(0, 0).Corner(new(0, 0), -20, 700).With(left), Group(0, 0).Corner(new(1, 0), -20, 700).With(right)).Fill().With(this);
        rewards.SetRewards(order.Rewards, default);
        // What pops in later is hidden first, or it would be visible before its turn. Steps inside
        // Meanwhile don't hold up the ones after them.
        _arrival =
        [
            Hide(friends, tiger, prizes, button), Sound(SoundFxType.Win), Call(earth.Play),
            Meanwhile(ComeFrom(title, y: 500, seconds: 0.4f)), ComeFrom(wish, y: -Size, seconds: 0.7f),
            Call(left.Play), Call(right.Play), Call(() => fireworks.ExecuteSafe()), Meanwhile(Pulse(wish, 1.08f)),
            Meanwhile(Pop(friends)), Pause(0.12f), Meanwhile(Pop(tiger)), Sound(SoundFxType.GiftSound), Pop(prizes), Pop(button),
        ];
    }

    [Sample("mergeGrandPrize")]
    public static SceneObject Won() => Screen(new MergeChainGrandPrizePopupView(SampleGarden.Grown(50), static () => { }));

    protected override void OnEnable() => _arrival.ExecuteSafe();
}
