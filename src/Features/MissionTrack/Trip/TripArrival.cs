using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>The duck has reached the treasure: both come to the middle of the screen, and grow. Then the chest opens.</summary>
internal sealed class TripArrival : Component
{
    /// <summary>The duck and the treasure move around each other.</summary>
    private const float Seconds = 0.6f, Apart = 130;

    private bool _isOver;

    /// <param name="duck">The duck, which has been on its way until now.</param>
    /// <param name="treasure">The end of the trip.</param>
    public TripArrival(BalloonDuck duck, TreasureCloud treasure)
    {
        var large = new BalloonDuck(420);
        var (leftPaper, rightPaper) = (Cannon(68), Cannon(112));
        SceneObject glow, left, right, cloud, chest, open, feast, prizes;
        Group(
            0, 0, Glass(), glow = Glow(1300).At(0, -260), left = Icon("tripCloud", 640).SceneObject.At(-270, -680),
            right = Icon("tripCloud", 640).SceneObject.At(270, -680),
            cloud = Icon("tripCloud", 760).SceneObject.At(0, -730),
            chest = TreasureCloud.ChestOf(2, isOpen: false).At(0, -470),
            open = TreasureCloud.ChestOf(2, isOpen: true).At(0, -470),
            feast = Group(0, 0, Twinkles(900, 500).At(0, -420), Confetti()).Fill(), large.At(30, 250),
            Group(0, 0).Corner(Vector2.Zero, -20, 500).With(leftPaper), Group(0, 0).Corner(Vector2.UnitX, -20, 500).With(rightPaper),
            prizes = Group(0, 0, treasure.Prizes.At(0, 0)).At(0, -818)).Fill().Off().With(this);
        // The prizes are drawn in front of clouds.
        prizes.Add(new Ground(Sky));
        Steps =
        [
            Show(SceneObject, chest), Hide(open, feast, prizes), Call(() => large.Keep(duck.Left)), Meanwhile(Fade(glow, 1, Seconds, from: 0)),
            Meanwhile(ComeFrom(left, x: -900, seconds: Seconds)), Meanwhile(ComeFrom(right, x: 900, seconds: Seconds)),
            Meanwhile(TakePlaceOf(cloud, treasure.Cloud, Seconds, -Apart)),
            Meanwhile(TakePlaceOf(chest, treasure.Chest, Seconds, -Apart)), Hide(treasure), TakePlaceOf(large, duck, Seconds, Apart),
            Wiggle(chest, 5), Hide(chest), Show(open), Meanwhile(Pulse(open, 1.15f)),
            Show(feast), Call(leftPaper.Play), Call(rightPaper.Play), Haptic(),
            Meanwhile(ComeFrom(prizes, y: 340, seconds: 0.35f)), Pop(prizes), Call(() => _isOver = true),
        ];
    }

    public BaseCommand[] Steps { get; }

    /// <summary>Waits until the prizes have arrived. Returns at once if there are none.</summary>
    public Task Pass() => Wait.Until(() => _isOver || !SceneObject.Active, SceneObject.Token);
}
