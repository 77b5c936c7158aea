using Nelvora.Core;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.LevelScreens.Fail;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Offers more seconds. The picture shows the things that are still missing if there are few, or else a clock.</summary>
public sealed class OutOfTimeAreYouSureContentView : AreYouSureContentViewBase
{
    private const string dailyPuzzleKey = "ays_more_seconds_daily", dailyPuzzleDefaultValue = "Get {0} more seconds for this puzzle!";
    private const string normalLevelKey = "ays_more_seconds", normalLevelDefaultValue = "Get {0} more seconds!";

    private readonly LocalizedText titleText;
    private readonly SceneObject _clock;
    private readonly MissingThings _missing = new();

    public OutOfTimeAreYouSureContentView() => Group(Width, PictureHeight,
        _clock = Setback.NeedsTime(),
        _missing,
        titleText = Below(normalLevelDefaultValue)).With(this);

    public override Task<bool> TrySetContentView(IAreYouSureContentTypeData? data)
    {
        if (data is not OutOfTimeContentTypeData { ReviveSeconds: var seconds } time)
            return Task.FromResult(false);
        _clock.Active = !_missing.TryShow(time.Missing);
        if (time.GameState == GameState.NORMALSEQUENCE)
            titleText.SetLocalization(normalLevelKey, normalLevelDefaultValue, seconds);
        else
            titleText.SetLocalization(dailyPuzzleKey, dailyPuzzleDefaultValue, seconds);
        return Task.FromResult(true);
    }
}

/// <summary>Shows how little is missing, as a reason to try again.</summary>
internal sealed class MissingThings : Component
{
    /// <summary>If more things than this are missing, the text doesn't say "only".</summary>
    private const int Near = 20;

    private const float Width = 900, Height = AreYouSureContentViewBase.PictureHeight, WordsWidth = 600, LargestThing = 240, NumberSize = 72;

    private readonly LocalizedText _missingText = Label("", Title.At(84), WordsWidth);
    private readonly SceneObject _things = Row(20);

    public MissingThings() =>
        Group(Width, Height, Pleading("bear", 390).Bottom(46, -290), Group(WordsWidth, Height, _missingText.Top(100), _things.At(0, -46)).At(146, 0))
            .Off()
            .With(this);

    /// <returns>False where nothing is: then it stays hidden.</returns>
    public bool TryShow(List<MissingThing> missing)
    {
        SceneObject.Active = missing.Count > 0;
        while (_things.ChildCount > 0)
            _things.Child(0).DestroyNow();
        var count = missing.Sum(static thing => thing.Count);
        if (count <= Near)
            _missingText.SetLocalization("Only {0} left!", "Only {0} left!", count);
        else
            _missingText.SetLocalization("Still missing: {0}", "Still missing: {0}", count);
        foreach (var thing in missing)
            _things.Add(Thing(thing, MathF.Min(LargestThing, WordsWidth / missing.Count - 20)));
        return SceneObject.Active;
    }

    private static SceneObject Thing(MissingThing missing, float size)
    {
        var thing = Group(size, size);
        thing.Add(new Image { Sprite = missing.Picture, KeepsAspect = true });
        return Group(size, size, thing.At(0, 0), Label($"{missing.Count}", Title.At(NumberSize), size).Bottom(-NumberSize));
    }
}
