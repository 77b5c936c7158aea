using Nelvora.Game.Presentation.Scenarios;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// Shows for a moment what a level has brought for an icon, in place of the icon's notes. Icons take turns, so that each amount can be read.
/// </summary>
public sealed class IconGain : Component
{
    private readonly SceneObject _notes;
    private readonly ScenarioBase _scenario;

    internal IconGain(string picture, SceneObject notes)
    {
        _notes = notes;
        TileGain(picture, Amount = TileAmount()).With(this);
        _scenario = [Pop(SceneObject, 0.3f), Steps.Pause(0.6f), Fade(SceneObject, 0, 0.2f)];
    }

    public LocalizedText Amount { get; }

    public async Task Show()
    {
        // An icon without a place is invisible.
        if (_notes.Parent!.ActiveInHierarchy && IsOtherSeen())
            await Wait.Until(() => !IsOtherSeen());
        if (!this.Alive())
            return;
        _notes.Active = false;
        try
        {
            await _scenario.ExecuteCommandsSafe();
        }
        finally
        {
            SceneObject.Active = false;
            _notes.Active = true;
        }
    }

    private static bool IsOtherSeen() => GameHost.Current.World.Find<IconGain>() != null;
}
