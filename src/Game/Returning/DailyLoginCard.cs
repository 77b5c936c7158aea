/*
 * Draws one day of the login week as a card whose gifts are hidden under a cover until the day is
 * open. The constructor builds the parts and both animations once, and Show then fills the card
 * and resets it, so it can be used again. Open and FlyAway play the animations and expect Show to
 * have run, as the gifts come from there.
 */
using Data;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>One day: closed, open, or taken.</summary>
public sealed class DailyLoginCard : Component
{
    private const float Width = 270, Height = 300;

    private readonly RewardsHolderView _gifts = new(Width - 20) { PictureSize = 110 };
    private readonly SceneObject _today, _cover, _checkMark;
    private readonly ScenarioBase _reveal, _flight;

    private readonly int _day;
    private List<GiftData> _content = [];

    public DailyLoginCard(int day)
    {
        _day = day;
        var title = Label("", Ink, Width - 20);
        title.SetLocalization("login_day", "Day {0}", day);
        Card(Cream, Width, Height,
            _today = Card(Gold, Width, Height).At(0, 0).Off(),
            title.Top(16),
            _gifts.At(0, -10),
            _cover = Icon("gift", 170).At(0, -20).SceneObject,
            _checkMark = Icon("check", 76).Corner(System.Numerics.Vector2.One, -12, -12).SceneObject.Off()).With(this);
        // The cover goes before the gifts pop up in the same place.
        _reveal = [Pulse(_cover), Hide(_cover), Pop(_gifts.SceneObject)];
        // Shifts the gifts by the card's full height while they fade to 0. Show has to undo both,
        // or the gifts of the next week would stay invisible.
        _flight = [Move(_gifts.SceneObject, y: Height), Fade(_gifts.SceneObject, 0)];
    }

    public void Show(List<GiftData> gifts, bool isOpen)
    {
        _content = gifts;
        _gifts.Show(gifts);
        _today.Active = false;
        // Yesterday's may have flown away from here.
        var place = Placing.RectOf(_gifts.SceneObject);
        (place.MotionAlpha, place.MotionOffset) = (1, default);
        (_checkMark.Active, _cover.Active, _gifts.SceneObject.Active) = (isOpen, !isOpen, isOpen);
    }

    public void Open()
    {
        // Show switches the golden ground off, so it must not be called after this for the same
        // day.
        _today.Active = true;
        // Reports the gifts that Show received; before it, the list is empty.
        GameStatsManager.OnDailyLoginRwd(_content, _day);
        _reveal.ExecuteSafe();
    }

    /// <summary>
    /// The caller can wait for the flight, whereas Open starts its animation and returns at once.
    /// </summary>
    public Task FlyAway() => _flight.ExecuteCommands();
}
