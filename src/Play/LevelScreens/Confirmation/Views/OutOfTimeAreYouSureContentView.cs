using System.Numerics;
using Nelvora.Core;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>How much longer the level would go on, and what for.</summary>
public sealed class OutOfTimeAreYouSureContentView : AreYouSureContentViewBase
{
    private const string dailyPuzzleKey = "ays_more_seconds_daily", dailyPuzzleDefaultValue = "Get {0} more seconds for this puzzle!";
    private const string normalLevelKey = "ays_more_seconds", normalLevelDefaultValue = "Get {0} more seconds!";

    /// <summary>More than this isn't near any more: it is told without "only".</summary>
    private const int Near = 20;

    private const float MissingWidth = 600;

    private readonly LocalizedText titleText, reviveSecondsText, _missingText;
    private readonly SceneObject _clock, _missing, _missingThings;

    public OutOfTimeAreYouSureContentView() => Group(Width, PictureHeight,
        _clock = Group(Width, PictureHeight, Beside(Sad("bear", FriendSize, -FriendAside), "clock"), reviveSecondsText = Tag("", 220, Green, 116).At(FriendAside + 140, 90)),
        _missing = Group(Width, PictureHeight,
            Sad("bear", 390).Bottom(46, -290),
            Group(MissingWidth, PictureHeight, _missingText = Label("", Title.At(84), MissingWidth).Top(112), _missingThings = Row(20).At(0, -60)).At(146, 0)).Off(),
        titleText = Below(normalLevelDefaultValue)).With(this);

    public override Task<bool> TrySetContentView(IAreYouSureContentTypeData? data)
    {
        if (data is not OutOfTimeContentTypeData { ReviveSeconds: var seconds } time)
            return Task.FromResult(false);
        reviveSecondsText.SetNonLocalizedText($"+{seconds}");
        if (time.Missing.Count > 0)
            Show(time.Missing);
        if (time.GameState == GameState.NORMALSEQUENCE)
            titleText.SetLocalization(normalLevelKey, normalLevelDefaultValue, seconds);
        else
            titleText.SetLocalization(dailyPuzzleKey, dailyPuzzleDefaultValue, seconds);
        return Task.FromResult(true);
    }

    /// <summary>What is still asked for, and how much of it: that is worth another try.</summary>
    private void Show(List<MissingThing> missing)
    {
        (_clock.Active, _missing.Active) = (false, true);
        var count = missing.Sum(static thing => thing.Count);
        if (count <= Near)
            _missingText.SetLocalization("Only {0} left!", "Only {0} left!", count);
        else
            _missingText.SetLocalization("Still missing: {0}", "Still missing: {0}", count);
        foreach (var thing in missing)
            _missingThings.Add(Thing(thing, MathF.Min(250, MissingWidth / missing.Count - 20)));
    }

    private static SceneObject Thing(MissingThing missing, float size)
    {
        var thing = Group(size, size);
        thing.Add(new Image { Sprite = missing.Picture, KeepsAspect = true });
        return Group(size, size, thing.At(0, 0), Tag($"{missing.Count}", 108, Pink, 82).Corner(Vector2.UnitX, -8, -12).Whole);
    }
}
