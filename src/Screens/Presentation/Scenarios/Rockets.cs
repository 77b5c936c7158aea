/*
 * Builds a looping script that launches the rockets of a fixed table in turn and adds it to the
 * given sky; the caller has to start it.
 */
using Nelvora.Engine;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Nelvora.Game.Presentation.Scenarios;

/// <summary>Fireworks, again and again.</summary>
public static class Rockets
{
    /// <summary>
    /// After counts from the previous launch, not from the start of the round. The six add up to
    /// 2.4 seconds; with the closing pause of 1.2, a round takes about 3.6.
    /// </summary>
    private static readonly (string Color, float X, float Y, float After)[] All =
        [
            ("FFD84A", -330, 560, 0.1f), ("FF8FAB", 320, 660, 0.35f), ("6FD6FF", -60, 760, 0.4f),
            ("A6F25B", 390, 420, 0.45f), ("FF8FAB", -400, 330, 0.5f), ("FFD84A", 120, 620, 0.6f),
        ];

    /// <param name="sky">The sky in which the rockets burst.</param>
    public static ScenarioBase Over(SceneObject sky)
    {
        var fireworks = Loop([.. All.SelectMany(rocket => Fire(sky, rocket.Color, rocket.X, rocket.Y, rocket.After)), Pause(1.2f)]);
        sky.Add(fireworks);
        return fireworks;
    }

    /// <summary>A rocket that rises from below. The next step doesn't wait for it.</summary>
    private static IEnumerable<BaseCommand> Fire(SceneObject sky, string color, float x, float y, float after)
    {
        var (burst, rocket, flash) = (Pieces.Firework(Color.Hex(color)), Pieces.Group(0, 0, new LightTail(60)).At(x, y), Pieces.Glow(1100).At(x, y));
        flash.Tint = Color.Hex(color);
        sky.Add(rocket.Off()).Add(flash.SceneObject.Off()).Add(Pieces.Group(0, 0).At(x, y).With(burst));
        // The offset of -x / 2 makes a rocket drift outwards: for x = -330 it is 165, so the rise
        // begins at -165. Fade gets its start because a part that is off would otherwise go from 0
        // to 0.
        ScenarioBase flight = [ComeFrom(rocket, -x / 2, -1100, 0.5f), Hide(rocket), Call(burst.Play), Fade(flash, 0, 0.5f, from: 0.5f), Hide(flash)];
        return [Pause(after), Meanwhile(Play(flight))];
    }
}
