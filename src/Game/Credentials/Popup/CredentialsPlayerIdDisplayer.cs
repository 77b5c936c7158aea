/*
 * Wraps a text field and a pencil button that moves the focus into it. Activate fills the field
 * with the saved name, so Construct has to come first. The popup reads SelectedName for its
 * preview and for saving, and asks the two checks before it saves.
 */
using Modules.LiveEvent.Scripts;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

/// <summary>The line in which the player writes a name.</summary>
public sealed class CredentialsPlayerIdDisplayer : Component
{
    private const int LongestName = 16;
    private const float Width = 740;

    private readonly TextField inputField;
    private IPlayerCredentialsService _credentials = null!;
    private IProfanityWordsProvider _forbiddenNames = null!;

    public CredentialsPlayerIdDisplayer()
    {
        Row(24, inputField = Field(Hint("Your name", Width), Width, LongestName), IconButton("pencil", OnEditButtonClicked, Blue, 130)).With(this);
        inputField.Changed += _ => Changed?.Invoke(SelectedName);
    }

    /// <summary>Raised after each letter.</summary>
    public event Action<string>? Changed;

    /// <summary>
    /// Trimmed, so " Ann " gives "Ann" and a line of spaces gives an empty name.
    /// </summary>
    public string SelectedName => inputField.Value.Trim();

    public void Construct(IPlayerCredentialsService credentials, IProfanityWordsProvider forbiddenNames) =>
        (_credentials, _forbiddenNames) = (credentials, forbiddenNames);

    /// <summary>A name that an account has brought may be longer, and stays whole.</summary>
    public void Activate()
    {
        var name = _credentials.GetPlayerName();
        // Set before the value, so that the field has room for it: a name of 20 letters raises the
        // limit to 20, one of 5 leaves it at 16.
        inputField.MaxLength = Math.Max(LongestName, name.Length);
        inputField.Value = name;
    }

    public void OnEditButtonClicked() => inputField.Focus(true);

    public bool IsValidUsername() => inputField.ShowsLetters;
    public bool IsNamePassedProfanity() => _forbiddenNames.IsNameFollowingProfanityRules(SelectedName);
}
