/*
 * Draws one card with a picture and a remaining count for each goal, and keeps the counts current
 * while the level runs. Show builds the card from the level state and then subscribes to
 * HoleGameGoalAdvancedSignal, whose handler finds the label to change by goal id. Clear undoes
 * both, and runs before each rebuild and on destruction.
 */
using Modules.HoleGame.Runtime.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>What is still to be swallowed, each with its number.</summary>
internal sealed class GoalRow : Component
{
    private const float Cell = 170, Height = 190;

    private readonly Dictionary<string, LocalizedText> _numbers = [];
    private SceneObject? _card;

    public GoalRow() => Group(0, Height).With(this);

    public void Show(HoleGameLevelState state, IHoleGameConfiguration catalogue)
    {
        // Without this a second Show would leave the old card standing and subscribe twice.
        Clear();
        if (state.Goals is not { Count: > 0 } goals)
            return;
        SceneObject.Add(_card = Card(Cream, goals.Count * Cell + 40, Height));
        // Centres the cells on the card: three goals give x = -170, 0 and 170.
        var x = -(goals.Count - 1) * Cell / 2;
        foreach (var (id, left) in goals)
        {
            var number = _numbers[id] = Label($"{left.Value}", Number, Cell);
            var picture = Icon("star", 112);
            // A goal without a config or thumbnail keeps the star.
            picture.Sprite = catalogue.GetConfig(id)?.Thumbnail ?? picture.Sprite;
            _card.Add(picture.At(x, 24));
            _card.Add(number.At(x, -56));
            x += Cell;
        }
        SignalBus.Get<HoleGameGoalAdvancedSignal>().Subscribe(OnAdvanced);
    }

    public void Clear()
    {
        SignalBus.Get<HoleGameGoalAdvancedSignal>().Unsubscribe(OnAdvanced);
        _numbers.Clear();
        _card?.Destroy();
        _card = null;
    }

    protected override void OnDestroy() => Clear();

    private void OnAdvanced(string id, int left)
    {
        // Ids that have no cell on the card are ignored.
        if (!_numbers.TryGetValue(id, out var number))
            return;
        number.SetNonLocalizedText($"{left}");
        // Jumps to 1.35 times its size, then shrinks back in 0.2 seconds.
        number.Transform.LocalScale = new(1.35f);
        number.Transform.ScaleTo(1, 0.2f);
    }
}
