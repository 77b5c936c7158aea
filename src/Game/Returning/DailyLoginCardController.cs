using Analytics.GameStats;
using Data;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Collectibles;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>One day: closed, open, or taken.</summary>
public sealed class DailyLoginCardController : Component
{
    private const float Width = 270, Height = 280, LargePictureSize = 150, TickSize = 76, TickOutside = 12;

    /// <summary>Where the words end, so that the tick neither covers nor touches them.</summary>
    private const float TitleEnd = Width - TickSize + TickOutside - 10;

    /// <summary>Sizes of the card for the week's last day, which is the largest gift.</summary>
    private const float GrandHeight = 400, GiftsWidth = 500;

    /// <summary>The wrapping papers for the days before the last. The presents also get larger from day to day.</summary>
    private static readonly Look[] Papers = [Blue, Green, Orange, Violet, ForFree, Silver];

    private readonly RewardsHolderView _gifts;
    private readonly LocalizedText _title;
    private readonly SceneObject _today, _cover, _treasure, checkMark;
    private readonly ScenarioBase _reveal, _taken;

    private readonly int _day;
    private readonly bool _isGrand;
    private List<GiftData> currentGiftDatas = [];

    public DailyLoginCardController(int day)
    {
        _day = day;
        var isGrand = _isGrand = day == DailyLoginGameAction.DaysOfTheWeek;
        var (look, width, height) = isGrand ? (Orange, 858f, GrandHeight) : (Cream, Width, Height);
        _gifts = new(isGrand ? GiftsWidth : width - 20);
        if (isGrand)
            // The day shines when they appear.
            _gifts.SceneObject.Add(new Ground(Gold));
        _cover = isGrand ? Icon("treasureGift", 380).At(0, 4).SceneObject : GiftIn(Papers[day - 1], 128 + 8 * day).At(0, -26);
        // It stands open beside what was in it.
        _treasure = isGrand ? Icon("treasureGift", 330).At(246, -6).SceneObject : Group(0, 0);
        _title = Label("", isGrand ? LargeInk : Ink, isGrand ? 230 : TitleEnd - 10);
        _title.SetLocalization("login_day", "Day {0}", day);
        Card(look, width, height,
            _today = Card(Gold, width, height).At(0, 0).Off(), isGrand ? Sunburst(width, height).Add(Twinkles(760, 260).At(0, 0)) : Group(0, 0),
            isGrand ? _title.Left(20, 130) : _title,
            _treasure, _gifts.At(isGrand ? -160 : 0, -26),
            _cover,
            checkMark = Icon("check", TickSize).Corner(System.Numerics.Vector2.One, -TickOutside, -TickOutside).SceneObject.Off()).With(this);
        _reveal = isGrand
            ? [Pulse(_cover), Show(_treasure), Meanwhile(TakePlaceOf(_treasure, _cover)), Pop(_gifts.SceneObject)]
            : [Pulse(_cover), Hide(_cover), Pop(_gifts.SceneObject)];
        _taken = [Sound(SoundFxType.NewNelvoPassMissionCompleted), Haptic(), Pop(checkMark), Pause(0.1f)];
    }

    /// <param name="gifts">What the day brings.</param>
    /// <param name="isOpen">True for the days before today.</param>
    /// <param name="isToday">The day's card is golden.</param>
    public void Initialize(List<GiftData> gifts, bool isOpen, bool isToday)
    {
        currentGiftDatas = gifts;
        _gifts.PictureSize = _isGrand ? MathF.Min(190, GiftsWidth / (gifts.Count * 1.2f)) : gifts.Count == 1 ? LargePictureSize : 110;
        ShowGifts(isTaken: isOpen);
        if (!_isGrand)
            _title.Top(16, MathF.Min(0, TitleEnd - (Width + _title.SceneObject.Get<Text>()!.Layout.Size.X) / 2));
        _today.Active = isToday;
        checkMark.Active = isOpen;
        _cover.Active = !isOpen;
        _treasure.Active = isOpen;
        _gifts.SceneObject.Active = isOpen;
        if (isToday)
            GameStatsManager.OnDailyLoginRwd(currentGiftDatas, _day);
    }

    public void OpenAnimation() => _reveal.ExecuteSafe();

    private static SceneObject Sunburst(float width, float height)
    {
        const float edge = 12;
        var light = Group(width - 2 * edge, height - 2 * edge, Glow(900).At(0, 0), Rays(620).At(0, 0)).At(0, 0);
        light.Add(new Mask { Radius = 32 });
        return light;
    }

    public Task TickOff() => _taken.ExecuteCommands();

    /// <summary>Completes when the gifts are where they are kept.</summary>
    public Task StartCollectibleAnimation()
    {
        var arrived = CollectibleAnimationManager.SetOutFrom(_gifts.Views.Select(static gift => gift.SceneObject));
        ShowGifts(isTaken: true);
        return arrived;
    }

    /// <summary>A gift that was taken is shown without its amount.</summary>
    private void ShowGifts(bool isTaken)
    {
        _gifts._hideText = isTaken;
        _gifts.Show(currentGiftDatas);
    }
}
