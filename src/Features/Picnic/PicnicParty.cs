using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Picnic;

/// <summary>What the guests do for as long as one looks: help themselves to the basket, throw each other what is in it, and eat.</summary>
/// <param name="stage">They and the basket stand on it.</param>
internal sealed class PicnicParty(SceneObject stage, SceneObject basket, SceneObject fox, SceneObject bear, SceneObject player, SceneObject bunny)
{
    private const float FliesFor = 0.55f, BittenIn = 0.2f, FoodSize = 130, Bite = 0.14f;

    /// <summary>The farther, the higher: over the heads between.</summary>
    private const float Arc = 0.6f;

    public ScenarioBase Script() => Loop(
    [
        .. Take(fox, "donut"), .. Pass(bear, bunny, "apple"), .. Pass(bunny, player, "iceCream"), .. Take(bear, "apple"),
        .. Pass(player, bunny, "donut"), .. Pass(bear, player, "iceCream"), .. Take(fox, "apple"), .. Pass(bunny, bear, "donut"),
    ]);

    /// <summary>Out of the basket, before anybody has offered it.</summary>
    private BaseCommand[] Take(SceneObject guest, string food) =>
        [Call(() => Reach(guest, basket)), Wait(Act.LetsGo), Call(Rattle), .. Eat(guest, () => HandOf(basket, guest), food, FliesFor)];

    /// <summary>It is caught beside the face: nothing flies across that.</summary>
    private BaseCommand[] Pass(SceneObject giver, SceneObject guest, string food) =>
        [Call(() => Reach(giver, guest)), Wait(Act.LetsGo), Call(() => Fly(HandOf(giver, guest), HandOf(guest, giver), food)), Wait(FliesFor), .. Eat(guest, () => HandOf(guest, giver), food, BittenIn)];

    /// <summary>He opens his mouth in time.</summary>
    private BaseCommand[] Eat(SceneObject guest, Func<Vector2> hand, string food, float seconds) =>
    [
        Call(() => stage.Throw(Picture(food), FoodSize, hand(), MouthOf(guest), height: 0, seconds, lastScale: Bite).Forget()),
        Wait(seconds / 2), Call(() => Life(guest)?.Play(Act.Eat, 1)), Wait(seconds / 2 + 0.3f),
    ];

    private void Fly(Vector2 from, Vector2 to, string food) => stage.Throw(Picture(food), FoodSize, from, to, Arc * Vector2.Distance(from, to), FliesFor, lastScale: 1).Forget();

    private void Reach(SceneObject guest, SceneObject goal) => Life(guest)?.Play(Act.Throw, MathF.Sign(MouthOf(goal).X - MouthOf(guest).X));

    private void Rattle() => PartMotion.Of(basket).Offset(Vector2.Zero, 0.4f).From(new Vector2(0, 34)).Ease(Ease.OutBounce);

    private Vector2 MouthOf(SceneObject guest) => stage.MiddleOf(guest) + new Vector2(0, 0.03f * Placing.RectOf(guest).Size.Y);

    /// <summary>On the other's side. Who sit close together meet in the middle, below their faces. Of the basket, the rim.</summary>
    private Vector2 HandOf(SceneObject guest, SceneObject other)
    {
        var (size, way) = (Placing.RectOf(guest).Size, stage.MiddleOf(other).X - stage.MiddleOf(guest).X);
        var (reach, middle) = (0.36f * size.X, MathF.Abs(way) / 2);
        return stage.MiddleOf(guest) + new Vector2(MathF.CopySign(MathF.Min(reach, middle), way), (reach < middle ? 0.06f : -0.17f) * size.Y);
    }

    /// <summary>None in a photo.</summary>
    private static Breathing? Life(SceneObject guest) => guest.GetInChildren<Breathing>();
}
