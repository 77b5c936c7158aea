using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery;

/// <summary>Explains why a page doesn't open, in front of whatever is already there.</summary>
public sealed class FailureSign : Component
{
    private FailureSign(string words)
    {
        var canvas = Screen(Popup("This page fails", 560, () => SceneObject.Destroy(), Label(words, Ink, 880, lines: 7).At(0, -20)))
            .With(this)
            .Get<Canvas>()!;
        // The loading picture has the same layer.
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = 201;
    }

    /// <summary>Shows only the first failure, since others are often caused by it.</summary>
    public static void Watch(GameHost host) => host.Failed += error => host.Main.Post(_ =>
    {
        if (!host.World.FindAll<FailureSign>().Any())
            host.World.Add(new FailureSign(error.Message).SceneObject);
    }, null);
}
