/*
 * Checks that a window fades out of sight while another one is open in front of it, wherever that
 * other one hangs in the tree. The second window starts switched off and is then toggled, and the
 * visibility is read from the alphas after a short run.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class OneWindowAtATimeTests
{
    [Theory]
    [InlineData("beside")]
    [InlineData("within")]
    [InlineData("within, with a canvas of its own")]
    public void OnlyTheFrontWindowIsSeenUntilItGoes(string place)
    {
        using var host = new GameHost();
        SceneObject sky = Icon("star", 100), stages = Popup("Stages", 1400, null),
            rules = Popup("Rules", 900, null), second = Group(0, 0, Shade(), rules).Off();
        var first = Screen(sky, Shade(), stages);
        host.World.Add(first);
        first.Get<Canvas>()!.Order = 1;
        if (place == "beside")
        {
            var other = Screen(second);
            other.Get<Canvas>()!.Order = 2;
            host.World.Add(other);
        }
        else
        {
            first.Add(place == "within" ? second : Screen(second));
        }
        // The last pass proves that the window behind comes back.
        foreach (var isOpen in (bool[])[false, true, false])
        {
            second.Active = isOpen;
            host.Run(0.3f);
            // The sky stays at 1 because only the window behind may vanish, not its background.
            // The rules count 1 even while closed, since Seen looks at alphas and not at Active.
            Assert.Equal((1, isOpen ? 0 : 1, 1), (Seen(sky), Seen(stages), Seen(rules)));
        }

        // Multiplies the alphas up to the root, so a 0 on any ancestor hides the part. A part
        // without a RectTransform counts as 1.
        static float Seen(SceneObject part) =>
            (part.Parent is { } parent ? Seen(parent) : 1) * (part.Transform is RectTransform rect ? rect.OuterAlpha : 1);
    }
}
