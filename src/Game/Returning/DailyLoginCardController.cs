using Analytics.GameStats;
using Data;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>One day: closed, open, or taken.</summary>
public sealed class DailyLoginCardController : Component
{
    private const float Height = 280, LargePictureSize = 150;

    private readonly RewardsHolderView _gifts;
    private readonly SceneObject _today, _cover, checkMark;
    private readonly ScenarioBase _reveal, _flight;

    private readonly int _day;
    private readonly float _pictureSize;
    private List<GiftData> currentGiftDatas = [];

    public DailyLoginCardController(int day)
    {
        _day = day;
        // The week's last day is what one comes back for.
        var isGrand = day == DailyLoginGameAction.DaysOfTheWeek;
        var (look, width) = isGrand ? (Sky, 858f) : (Cream, 270f);
        _pictureSize = isGrand ? LargePictureSize : 110;
        _gifts = new(width - 20);
        _cover = isGrand ? Group(width, 200, Twinkles(620, 150).At(0, 0), Icon("chest", 190).At(0, 0)).At(0, -28) : Icon("gift", 160).At(0, -26).SceneObject;
        var title = Label("", Ink, width - 20);
        title.SetLocalization("login_day", "Day {0}", day);
        Card(look, width, Height,
            _today = Card(Gold, width, Height).At(0, 0).Off(),
            title.Top(16),
            _gifts.At(0, -18),
            _cover,
            checkMark = Icon("check", 76).Corner(System.Numerics.Vector2.One, -12, -12).SceneObject.Off()).With(this);
        _reveal = [Pulse(_cover), Hide(_cover), Pop(_gifts.SceneObject)];
        _flight = [Move(_gifts.SceneObject, y: Height), Fade(_gifts.SceneObject, 0)];
    }

    public void Initialize(List<GiftData> gifts, bool isOpen)
    {
        currentGiftDatas = gifts;
        // What was taken is only remembered.
        (_gifts._hideText, _gifts.PictureSize) = (isOpen, gifts.Count == 1 ? LargePictureSize : _pictureSize);
        _gifts.Show(gifts);
        _today.Active = false;
        // Yesterday's may have flown away from here.
        var place = Placing.RectOf(_gifts.SceneObject);
        (place.MotionAlpha, place.MotionOffset) = (1, default);
        (checkMark.Active, _cover.Active, _gifts.SceneObject.Active) = (isOpen, !isOpen, isOpen);
    }

    public void OpenAnimation()
    {
        _today.Active = true;
        GameStatsManager.OnDailyLoginRwd(currentGiftDatas, _day);
        _reveal.ExecuteSafe();
    }

    public Task StartCollectibleAnimation() => _flight.ExecuteCommands();
}
