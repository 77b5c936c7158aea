using System.Numerics;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>How much longer the level would go on.</summary>
public sealed class OutOfTimeAreYouSureContentView : AreYouSureContentViewBase
{
    private const string dailyPuzzleKey = "ays_more_seconds_daily", dailyPuzzleDefaultValue = "Get {0} more seconds for this puzzle!";
    private const string normalLevelKey = "ays_more_seconds", normalLevelDefaultValue = "Get {0} more seconds!";

    /// <summary>More than this isn't near any more: it is told without "only".</summary>
    private const int Near = 20;

    private readonly LocalizedText titleText, reviveSecondsText, _missingText;
    private readonly SceneObject _clock, _missing, _missingThings;
    private IHoleGameController? _game;
    private IHoleGameConfiguration? _items;

    public OutOfTimeAreYouSureContentView() => Group(Width, PictureHeight,
        _clock = Group(Width, PictureHeight, Icon("clock", PictureSize).At(0, -16), reviveSecondsText = Tag("", 230, Green, 120).At(150, 60)),
        _missing = Group(Width, PictureHeight, _missingText = Label("", Title.At(76).On(Violet), 840).Top(92), _missingThings = Row(34).At(0, -52)).Off(),
        titleText = Below(normalLevelDefaultValue)).With(this);

    [Inject]
    public void Construct(IHoleGameController? game = null, IHoleGameConfiguration? items = null) => (_game, _items) = (game, items);

    public override Task<bool> TrySetContentView(IAreYouSureContentTypeData? data)
    {
        if (data is not OutOfTimeContentTypeData { ReviveSeconds: var seconds } time)
            return Task.FromResult(false);
        reviveSecondsText.SetNonLocalizedText($"+{seconds}");
        ShowMissing();
        if (time.GameState == GameState.NORMALSEQUENCE)
            titleText.SetLocalization(normalLevelKey, normalLevelDefaultValue, seconds);
        else
            titleText.SetLocalization(dailyPuzzleKey, dailyPuzzleDefaultValue, seconds);
        return Task.FromResult(true);
    }

    /// <summary>What is still asked for, and how much of it: that is worth another try.</summary>
    private void ShowMissing()
    {
        List<(Sprite? Picture, int Count)> missing =
            [.. from goal in _game?.CurrentLevelState?.Goals ?? [] where goal.Value.Value > 0 select (_items?.GetConfig(goal.Key)?.Thumbnail, goal.Value.Value)];
        var count = missing.Sum(static thing => thing.Count);
        if (count == 0 || _game?.CurrentLevelState?.IsBonusLevel == true || missing.Exists(static thing => thing.Picture == null))
            return;
        (_clock.Active, _missing.Active) = (false, true);
        if (count <= Near)
            _missingText.SetLocalization("Only {0} left!", "Only {0} left!", count);
        else
            _missingText.SetLocalization("Still missing: {0}", "Still missing: {0}", count);
        foreach (var (picture, number) in missing)
            _missingThings.Add(Thing(picture!, number, missing.Count > 3 ? 180 : 240));
    }

    private static SceneObject Thing(Sprite picture, int count, float size)
    {
        var thing = Group(size, size);
        thing.Add(new Image { Sprite = picture, KeepsAspect = true });
        return Group(size, size, thing.At(0, 0), Tag($"{count}", 104, Pink, 76).Corner(Vector2.UnitX, -8, -12).Whole);
    }
}
