/*
 * Tests four widgets: the progress bar with its filled image, touch hits on that image, zooming
 * with two fingers, and the notification mark in the settings. Each test puts a widget into the
 * fixture's world, drives it by calls, touches or events, and runs the host where something has to
 * move or be laid out.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.SettingsNotification;
using UI;

namespace Nelvora.Game.Tests.Widgets;

public sealed class BarTests : WidgetsFixture
{
    [Fact]
    public void ABarGoesThroughItsPartOfThePictureAndCounts()
    {
        var (image, count) = (new CommonSlicedFilledImage(), new Text());
        var bar = Put(
            new CommonProgressBar { stepProgressImage = image, progressCountText = count, _remappedStartValue = 0.2f, _remappedEndValue = 0.8f });
        bar.SetRatio(3, 10);
        // The ratio is mapped onto the part from 0.2 to 0.8: 0.2 + 0.3 * 0.6 = 0.38.
        Assert.Equal((0.38f, "3/10"), (image.fillAmount, count.Value));
        // A total of 0 has no ratio, and the bar must rest at its start of 0.2 and not at an
        // undefined fill.
        bar.SetRatio(0, 0);
        Assert.Equal((0.2f, ""), (image.fillAmount, count.Value));

        var done = bar.PlayAnimation(2, 5, 10, 0.5f);
        Host.Run(0.2f);
        // At 0.2 of 0.5 seconds, an even count from 2 to 5 would be at 3.2. Allowing 3 or 4 leaves
        // room for frame timing.
        Assert.Contains(count.Value, (string[])["3/10", "4/10"]);
        // Takes the bar over in mid-animation and sets it at once to 0.2 + 30/60 * 0.6 = 0.5.
        bar.PlayAnimationCountdown(30, 60);
        Assert.Equal(0.5f, image.fillAmount);
        Host.Run(0.4f);
        // The interrupted animation's task must still complete, or whoever awaits it would hang.
        Assert.True(done.IsCompleted);
        Assert.InRange(image.fillAmount, 0.45f, 0.5f);
    }

    /// <summary>
    /// With a fill of 0.3 just the side where lines begin is filled, so a touch 100 to the left
    /// hits when reading from the left, and one 100 to the right when reading from the right.
    /// </summary>
    [Theory]
    [InlineData(false, -100)]
    [InlineData(true, 100)]
    public void ABarFillsFromWhereLinesBegin(bool readsFromRight, int filled)
    {
        Host.Part<CanvasRenderer>().ReadsFromRight = readsFromRight;
        var bar = Put(new CommonSlicedFilledImage { fillAmount = 0.3f, alphaHitTestMinimumThreshold = 0.5f, RaycastTarget = true }, 600, 80);
        Host.Run(0.1f);
        var (middle, found) = (Host.Part<CanvasRenderer>().ScreenSize / 2, new List<Graphic>());
        foreach (var x in (int[])[-100, 100])
        {
            HitTest.FindAll(middle + new Vector2(x, 0), found);
            Assert.Equal(x == filled, found.Contains(bar));
        }
    }

    [Fact]
    public void TwoFingersZoomAboutThePointBetweenThem()
    {
        var content = new RectTransform { SizeDelta = new(3000, 3000) };
        var view = Put(new ScrollView { Content = content, IsHorizontal = true }, 1000, 1000);
        view.SceneObject.Add(new SceneObject("content", content));
        var zoom = view.SceneObject.Add(new PinchableScrollRect(view) { _maxZoom = 2 });
        Host.Run(0.1f);
        // The content is 3000 wide in a view of 1000, so 1000 is the middle of the scroll range.
        // That leaves room on all sides, and the edges do not push the content while it grows.
        view.JumpTo(new Vector2(1000, 1000));
        var (touch, middle) = (Host.Part<TouchInput>(), Host.Part<CanvasRenderer>().ScreenSize / 2);
        // Remembers which point of the content lies under the middle of the view, to check later
        // that zooming has not moved it.
        var under = content.ToLocal(view.Transform.Position);
        touch.Press(middle - new Vector2(50, 0));
        touch.Press(middle + new Vector2(50, 0), 1);
        Host.Run(0.1f);
        // The distance between the fingers grows from 100 to 150, which gives a scale of 1.5.
        touch.MoveTo(middle + new Vector2(100, 0), 1);
        Host.Run(2);
        Assert.Equal(1.5f, content.LocalScale.X, 0.01f);
        Assert.True(Vector3.Distance(under, content.ToLocal(view.Transform.Position)) < 1);
        // The fingers are now 950 apart, which would mean 9.5, but _maxZoom holds the scale at 2.
        // The pinch counts as over by then, although no finger was lifted.
        touch.MoveTo(middle + new Vector2(900, 0), 1);
        Host.Run(2);
        Assert.Equal((2, false), (MathF.Round(content.LocalScale.X, 2), zoom.IsPinching));
    }

    [Fact]
    public void TheEntryForAllSumsTheNumbersOfTheOthers()
    {
        var marks = new Marks();
        var (text, number, plain, hidden) = (new ShownText(), new CountedScenario(), new CountedScenario(), new CountedScenario());
        var view = new SettingsNotificationMarkView(text)
        {
            SettingsButton = SettingsButton.All,
            displayNumberMark = number,
            displayGeneralMark = plain,
            hideMark = hidden,
        };
        // The view gets its source before it enters the world, where it first looks for marks,
        // finds none and plays the hide scenario.
        view.Construct(marks);
        Put(view);
        Assert.Equal(1, hidden.Played);
        marks.Set(new NotificationMarkData(SettingsButton.InvitePartner, NotificationMarkType.Number, 3));
        Assert.Equal((1, "3"), (number.Played, text.Value));
        marks.Set(new NotificationMarkData(SettingsButton.InvitePartner, NotificationMarkType.General, 0));
        // A mark without a number turns the text to "!" and plays the general scenario, leaving
        // the number scenario at one play.
        Assert.Equal((1, "!"), (plain.Played, text.Value));
        marks.Set(null);
        Assert.Equal(2, hidden.Played);
    }

    /// <summary>
    /// Holds at most one mark and reports it under InvitePartner, so the sum shown for All is that
    /// mark's own number.
    /// </summary>
    private sealed class Marks : ISettingsNotification
    {
        private NotificationMarkData? _mark;

        public event Action<SettingsButton, NotificationMarkData?>? OnNotificationMarkChanged;

        public void Set(NotificationMarkData? mark)
        {
            // Stored before the event is raised, so a listener that asks for all marks in its
            // handler sees the new state.
            _mark = mark;
            OnNotificationMarkChanged?.Invoke(SettingsButton.InvitePartner, mark);
        }

        public void SetNotificationMark(SettingsButton button, int value) { }
        public void SetNotificationMark(SettingsButton button) { }
        public void RemoveNotificationMark(SettingsButton button) { }
        public bool IsAnyNotification() => _mark != null;
        public List<NotificationMarkData> GetAllNotification() => _mark == null ? [] : [_mark];
        /// <summary>
        /// Gives the one mark whichever button is asked for.
        /// </summary>
        public void GetNotificationByType(SettingsButton settingsButton, out NotificationMarkData? data) => data = _mark;
    }
}
