using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Picnic;

/// <summary>The guests' animation: they take food from the basket, throw it to each other, and eat.</summary>
/// <param name="stage">The animals and the basket stand on it.</param>
internal sealed class PicnicParty(SceneObject stage, SceneObject basket, SceneObject fox, SceneObject bear, SceneObject player, SceneObject bunny)
{
    private const float FliesFor = 0.55f, BittenIn = 0.2f, FoodSize = 130, Bite = 0.14f, Toss = 24;

    public ScenarioBase Script() => Loop(
    [
        .. Take(fox, "donut"), .. Pass(bear, player, "apple"), .. Pass(bunny, player, "iceCream"), .. Take(bear, "apple"),
        .. Pass(player, bunny, "donut"), .. Pass(player, bear, "iceCream"), .. Take(fox, "apple"), .. Pass(bunny, player, "donut"),
    ]);

    /// <summary>Lets a guest take food out of the basket, before anybody has offered it.</summary>
    private BaseCommand[] Take(SceneObject guest, string food) =>
        [Call(() => Reach(guest, basket)), Pause(Act.LetsGo), Call(Rattle), .. Eat(guest, () => RimBefore(guest), food, FliesFor)];

    /// <summary>Passes food to a neighbour only. Across another animal, it would cover the face.</summary>
    private BaseCommand[] Pass(SceneObject giver, SceneObject guest, string food) =>
    [
        Call(() => Reach(giver, guest)), Pause(Act.LetsGo),
        Call(() => stage.Throw(Picture(food), FoodSize, Between(giver, guest), Between(giver, guest), Toss, FliesFor, lastScale: 1).Forget()),
        Pause(FliesFor),
        .. Eat(guest, () => Between(giver, guest), food, BittenIn),
    ];

    /// <summary>The mouth opens in time.</summary>
    private BaseCommand[] Eat(SceneObject guest, Func<Vector2> hand, string food, float seconds) =>
    [
        Call(() => stage.Throw(Picture(food), FoodSize, hand(), MouthOf(guest), height: 0, seconds, lastScale: Bite).Forget()),
        Pause(seconds / 2), Call(() => Life(guest)?.Play(Act.Eat, 1)), Pause(seconds / 2 + 0.3f),
    ];

    private void Reach(SceneObject guest, SceneObject goal) => Life(guest)?.Play(Act.Throw, MathF.Sign(MouthOf(goal).X - MouthOf(guest).X));

    private void Rattle() => PartMotion.Of(basket).Offset(Vector2.Zero, 0.4f).From(new Vector2(0, 34)).Ease(Ease.OutBounce);

    private Vector2 MouthOf(SceneObject guest) => stage.MiddleOf(guest) + new Vector2(0, 0.03f * Placing.RectOf(guest).Size.Y);

    private Vector2 RimBefore(SceneObject guest)
    {
        var (size, middle) = (Placing.RectOf(basket).Size, stage.MiddleOf(basket));
        var reach = 0.36f * size.X;
        return middle + new Vector2(Math.Clamp((stage.MiddleOf(guest).X - middle.X) / 2, -reach, reach), 0.06f * size.Y);
    }

    /// <summary>The place where the paws of two neighbours meet, below the face of the lower one.</summary>
    private Vector2 Between(SceneObject one, SceneObject other) =>
        new((stage.MiddleOf(one).X + stage.MiddleOf(other).X) / 2, MathF.Min(ChestOf(one), ChestOf(other)));

    private float ChestOf(SceneObject guest) => stage.MiddleOf(guest).Y - 0.2f * Placing.RectOf(guest).Size.Y;

    /// <summary>Returns null in a photo.</summary>
    private static Breathing? Life(SceneObject guest) => guest.GetInChildren<Breathing>();
}
