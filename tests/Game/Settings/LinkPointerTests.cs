/*
 * Taps a link inside a text and checks which addresses reach the device: the https page is opened,
 * while the file and steam links open nothing. The tap goes through the real pointer and touch
 * parts of the host that the fixture provides.
 */
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Screens.Widgets;
using Nelvora.Game.Tests.Widgets;

namespace Nelvora.Game.Tests.Settings;

public sealed class LinkPointerTests : WidgetsFixture
{
    [Theory]
    [InlineData("https://example.org/", "https://example.org/")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("steam://run/1", null)]
    public void OnlyPagesOfTheWebAreOpened(string link, string? opened)
    {
        // The text has one line in the middle of its area.
        var text = new Text { Value = $"<link={link}>privacy</link>", Style = new TextStyle(100, Color.White), Wraps = false };
        Put(text, 1000, 200).SceneObject.Add(new LinkPointer(text, ""));
        text.Value = $"<link={link}>privacy</link>";
        Host.Part<Pointer>();
        Host.Run(0.05f);
        var touch = Host.Part<TouchInput>();
        // The link fills the text's only line, so half the screen size hits it.
        touch.Press(Host.Part<CanvasRenderer>().ScreenSize / 2);
        touch.Release(Host.Part<CanvasRenderer>().ScreenSize / 2);
        Host.Run(0.1f);
        // Opened stays null if no page was opened, which the refused links expect.
        Assert.Equal(opened, Host.Part<DeviceServices>().Opened?.ToString());
    }
}
