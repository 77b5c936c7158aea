/*
 * Tests the gallery's list and pages by tapping at the texts on the screen, and the ways in which
 * a page or view can be opened. The first two tests run a bare GameHost, one with the real tour
 * and one with a scene that fails on purpose. The last opens a small popup of its own in a
 * ScreenHost, to check that data goes in, taps arrive and an answer comes out.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Gallery;
using Nelvora.Game.StartUp;
using Quillfen.Nelvora.Promotions.Runtime;
using Raylib_cs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Gallery;

public sealed class GalleryTests
{
    [Fact]
    public void AClickOpensAPageAndEscapeLeadsBackToTheSamePlaceInTheList()
    {
        GameParts.MakeKnown();
        using var host = new GameHost();
        var finger = new Finger(host);
        new GalleryTour(host).Start();
        host.Run(0.2f);
        finger.Tap("ageNotVerified");
        host.Run(0.2f);
        Assert.True(finger.Sees("Close the game"));

        host.Part<KeyInput>().Press(KeyboardKey.Escape);
        host.Run(0.2f);
        Assert.True(finger.Sees("ageNotVerified"));
        // The list's entry could also be seen if the page still lay open over it, so the page's
        // own text must be gone too.
        Assert.False(finger.Sees("Close the game"));
    }

    [Fact]
    public void APageThatDoesNotOpenSaysWhy()
    {
        using var host = new GameHost();
        FailureSign.Watch(host);
        // The scene's factory throws when the scene is made. The message has to reach the screen
        // instead of being lost or ending the run.
        host.Part<SceneSwitcher>().Define(
            new SceneDefinition("broken", static () => throw new InvalidOperationException("there is no tree to be found")));
        host.Start();
        host.Run(0.2f);
        Assert.True(new Finger(host).Sees("there is no tree to be found"));
    }

    [Theory]
    [InlineData("Send", "Mimi")]
    [InlineData("close", null)]
    public void AViewIsOpenedWithItsDataAndTouchedLikeAPlayerWould(string button, string? expected)
    {
        using var screens = new ScreenHost();
        var popup = screens.Open<AskPopup>("Mimi");
        screens.Run(0.1f);
        Assert.True(screens.Shows("Mimi"));
        // The button is there, but the shade covers it. A tap that a player couldn't make has to
        // throw and not reach the button.
        Assert.Throws<InvalidOperationException>(() => screens.Tap("behind"));

        screens.Tap(button);
        Assert.Equal(expected, popup.Answer);
        Assert.True(popup.IsClosed);
    }

    /// <summary>
    /// A popup that answers with the text it was opened with, if Send is tapped. Answer stays null
    /// when it is closed in another way.
    /// </summary>
    private sealed class AskPopup : PopupViewBase, Modules.UI.DynamicPopupModule.Scripts.Popup.IPopupDataInitializable<string>
    {
        private readonly Quillfen.Nelvora.Localization.LocalizedText _name;
        private string _asked = "";

        /// <summary>
        /// The order matters: the shade comes after the button "behind" and so lies over it, while
        /// the popup comes after the shade and can be touched.
        /// </summary>
        public AskPopup() =>
            Screen(
                Button("behind", Close).At(0, 0),
                Shade(),
                Popup("Send a card", 900, Close, _name = Label("", Ink, 400).Top(200), Button("Send", Send).Bottom(70)))
            .With(this);

        public string? Answer { get; private set; }

        public void Initialize(string data)
        {
            _asked = data;
            _name.SetNonLocalizedText(data);
        }

        private void Send()
        {
            Answer = _asked;
            Close();
        }
    }
}
