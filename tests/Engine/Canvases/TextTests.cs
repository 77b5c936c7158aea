/*
 * Gives one text with automatic size a long name, a short one and then a wider rectangle, and
 * reads its layout after each change.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Canvases;

public class TextTests
{
    /// <summary>Rows of a list are used again, for other names.</summary>
    [Fact]
    public void ATooLongNameEndsEarly_AndTheNextOneIsWhole()
    {
        using var host = new GameHost();
        var room = new RectTransform { SizeDelta = new Vector2(200, 60) };
        var text = new SceneObject("name", room)
            .Add(new Text { Style = new(50, Color.White), AutoSize = true, MinSize = 38, Wraps = false, MayEndEarly = true });
        // A tuple is evaluated from left to right, so Shown sets the value before ShownSize is
        // read. Even at 38, the MinSize, this name is too long, hence the ellipsis.
        Assert.Equal((true, 38), (Shown("Grandma <Dumpling").EndsWith('…'), text.ShownSize));
        Assert.InRange(text.Layout.Size.X, 150, 200.5f);
        Assert.Equal(("Ida", 50), (Shown("Ida"), text.ShownSize));
        Shown("Grandma Dumpling");
        room.SizeDelta = new Vector2(900, 60);
        Assert.Equal(("Grandma Dumpling", 50), (text.Layout.Text, text.ShownSize));

        string Shown(string name)
        {
            text.Value = Markup.Escape(name);
            return text.Layout.Text;
        }
    }
}
