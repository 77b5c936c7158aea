using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

/// <summary>The line in which the player writes a name.</summary>
public sealed class CredentialsPlayerIdDisplayer : Component
{
    private const int LongestName = 16;

    private readonly TextField inputField;
    private IPlayerCredentialsService? _credentials;
    private IProfanityWordsProvider? _forbiddenNames;

    public CredentialsPlayerIdDisplayer()
    {
        Row(24, inputField = Field("Your name", 740, LongestName), IconButton("pencil", OnEditButtonClicked, Blue, 130)).With(this);
        inputField.Changed += _ => Changed?.Invoke(SelectedName);
    }

    /// <summary>Raised after each letter.</summary>
    public event Action<string>? Changed;

    public string SelectedName => inputField.Value.Trim();

    public void Construct(IPlayerCredentialsService credentials, IProfanityWordsProvider? forbiddenNames) => (_credentials, _forbiddenNames) = (credentials, forbiddenNames);

    public void Activate() => inputField.Value = _credentials?.GetPlayerName() ?? "";

    public void OnEditButtonClicked() => inputField.Focus(true);

    public bool IsValidUsername() => SelectedName.Length > 0;
    public bool IsNamePassedProfanity() => _forbiddenNames?.IsNameFollowingProfanityRules(SelectedName) != false;
}
