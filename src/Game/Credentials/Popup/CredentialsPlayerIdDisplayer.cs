using Modules.LiveEvent.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

/// <summary>The line in which the player writes a name.</summary>
public sealed class CredentialsPlayerIdDisplayer : Component
{
    private const int LongestName = 16;

    private readonly TextField inputField;

    public CredentialsPlayerIdDisplayer() =>
        Row(24, inputField = Field("Your name", 740, LongestName), IconButton("pencil", OnEditButtonClicked, Blue, 130)).With(this);

    public string SelectedName => inputField.Value.Trim();

    public void Activate() => inputField.Value = ServiceLocator.Get<IPlayerCredentialsService>()?.GetPlayerName() ?? "";

    public void OnEditButtonClicked() => inputField.Focus(true);

    public bool IsValidUsername() => SelectedName.Length > 0;
    public bool IsNamePassedProfanity() => ServiceLocator.Get<IProfanityWordsProvider>()?.IsNameFollowingProfanityRules(SelectedName) != false;
}
