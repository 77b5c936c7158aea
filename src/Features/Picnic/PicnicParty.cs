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
    private const float FliesFor = 0.55f, FoodSize = 130, Bite = 0.14f;

    /// <summary>The farther, the higher: over the heads between, but never down on a forehead.</summary>
    private const float Arc = 0.4f;

    public ScenarioBase Script() => Loop(
    [
        .. Take(fox, "donut"), .. Pass(bear, bunny, "apple"), .. Pass(bunny, player, "iceCream"), .. Take(bear, "apple"),
        .. Pass(player, bunny, "donut"), .. Pass(bear, player, "iceCream"), .. Take(fox, "apple"), .. Pass(bunny, bear, "donut"),
    ]);

    /// <summary>Out of the basket, before anybody has offered it.</summary>
    private BaseCommand[] Take(SceneObject guest, string food) => [Call(() => Reach(guest, basket)), Wait(Act.LetsGo), Call(Rattle), .. Serve(basket, guest, food)];

    private BaseCommand[] Pass(SceneObject giver, SceneObject guest, string food) => [Call(() => Reach(giver, guest)), Wait(Act.LetsGo), .. Serve(giver, guest, food)];

    /// <summary>Whoever gets it opens his mouth in time.</summary>
    private BaseCommand[] Serve(SceneObject from, SceneObject guest, string food) =>
        [Call(() => Fly(HandOf(from, guest), MouthOf(guest), food)), Wait(FliesFor / 2), Call(() => Life(guest)?.Play(Act.Eat, 1)), Wait(FliesFor / 2 + 0.3f)];

    private void Fly(Vector2 hand, Vector2 mouth, string food) => stage.Throw(Picture(food), FoodSize, hand, mouth, Arc * Vector2.Distance(hand, mouth), FliesFor, lastScale: Bite).Forget();

    private void Reach(SceneObject guest, SceneObject goal) => Life(guest)?.Play(Act.Throw, MathF.Sign(MouthOf(goal).X - MouthOf(guest).X));

    private void Rattle() => PartMotion.Of(basket).Offset(Vector2.Zero, 0.4f).From(new Vector2(0, 34)).Ease(Ease.OutBounce);

    private Vector2 MouthOf(SceneObject guest) => stage.MiddleOf(guest) + new Vector2(0, 0.03f * Placing.RectOf(guest).Size.Y);

    /// <summary>The raised one, on the side of whoever gets something: it hides no face. Of the basket, the rim.</summary>
    private Vector2 HandOf(SceneObject giver, SceneObject guest) =>
        stage.MiddleOf(giver) + new Vector2(0.36f * MathF.Sign(MouthOf(guest).X - MouthOf(giver).X), 0.16f) * Placing.RectOf(giver).Size;

    /// <summary>None in a photo.</summary>
    private static Breathing? Life(SceneObject guest) => guest.GetInChildren<Breathing>();
}
