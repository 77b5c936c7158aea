/*
 * Puts three animals of one kind on a leaf and sends them away once. The constructor picks the
 * kind from the step number, builds the animals as one group and prepares the scenario, which
 * FlyAway later runs. A flag makes further calls do nothing.
 */
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Birds, ladybirds or butterflies that sit on a leaf until players come.</summary>
internal sealed class LeafGuests : Component
{
    private static readonly string[] Kinds = ["beanLadybird", "beanButterfly", "tripBird"];

    /// <summary>Places and sizes on a leaf that grows to the right. The largest animal sits in the middle.</summary>
    private static readonly (float X, float Y, float Size)[] Places = [(-118, 30, 98), (6, 46, 136), (132, 44, 112)];

    private readonly ScenarioBase _flyAway;
    private bool _isGone;

    public LeafGuests(int step, int side)
    {
        // Steps 1, 2 and 3 give indices 1, 2 and 0, so neighbouring leaves have different animals.
        var kind = Kinds[step % Kinds.Length];
        // The phase keeps only the fraction, so the three don't bob in step: on step 3, number 1
        // gets 0.31 * 4 % 1 = 0.24.
        SceneObject[] guests = [.. Places.Select((place, number) =>
            Guest(kind, place.Size, side * place.X, place.Y, looksLeft: (number + step) % 2 == 0, phase: 0.31f * (number + step) % 1))];
        Group(0, 0, guests).With(this);
        _flyAway =
        [
            .. guests.Index().Select(guest => Meanwhile(Shift(guest.Item, side * (60 + 70 * guest.Index), 300, 0.5f))),
            Fade(SceneObject, 0, 0.45f),
            Hide(SceneObject),
        ];
    }

    public void FlyAway()
    {
        if (_isGone)
            return;
        _isGone = true;
        _flyAway.ExecuteSafe();
    }

    private static SceneObject Guest(string picture, float size, float x, float y, bool looksLeft, float phase)
    {
        var body = Icon(picture, size).SceneObject.At(0, 0);
        body.Transform.LocalScale = new Vector3(looksLeft ? -1 : 1, 1, 1);
        body.Add(new Floating(height: 5, seconds: 1.3f, phase: phase));
        return Group(size, size, body).At(x, y);
    }
}
