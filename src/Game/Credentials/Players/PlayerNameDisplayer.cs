/*
 * Shows a player's name in one of two styles, both built in the constructor: the given style and a
 * golden copy of it. Activate chooses between them through GetPlayerNameViewState, which depends
 * on its four flags alone, and then writes the name.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Credentials.Players;

public enum PlayerNameViewState { Golden = 0, Normal = 1 }

/// <summary>A player's name; golden for those who have a paid pass.</summary>
public sealed class PlayerNameDisplayer : Component
{
    private readonly LocalizedText nameText;
    private readonly TextStyle _normal, _golden;

    public PlayerNameDisplayer(float width, TextStyle? style = null, int align = -1)
    {
        _normal = style ?? Words;
        // Only the colours and the outline differ from the normal style. An outline of 2 grows to
        // 4, while one of 6 stays 6.
        _golden = _normal with
        {
            Top = Color.Hex("FFF3A6"),
            Bottom = Color.Hex("FFB21C"),
            Outline = Orange.Rim,
            OutlineWidth = MathF.Max(_normal.OutlineWidth, 4),
        };
        (nameText = Nickname(_normal, width, align)).Whole.With(this);
    }

    /// <param name="hasSubscription">Makes no difference.</param>
    public void Activate(string name, bool isPremium, bool isNelvoPassActive, bool isPremiumPass, bool hasSubscription, bool isNelvoPassV2Premium)
    {
        nameText.SceneObject.Get<Text>()!.Style = GetPlayerNameViewState(isPremium, isNelvoPassActive, isPremiumPass, isNelvoPassV2Premium) switch
        {
            PlayerNameViewState.Golden => _golden,
            PlayerNameViewState.Normal => _normal,
        };
        // Escaped, so that markup characters in a name appear as letters and don't format the
        // text.
        nameText.SetNonLocalizedText(Markup.Escape(name));
    }

    /// <summary>
    /// The first two flags count only together: isPremium without isNelvoPassActive gives Normal.
    /// Either of the other two is enough alone.
    /// </summary>
    public static PlayerNameViewState GetPlayerNameViewState(bool isPremium, bool isNelvoPassActive, bool isPremiumPass, bool isNelvoPassV2Premium) =>
        (isPremium && isNelvoPassActive) || isPremiumPass || isNelvoPassV2Premium ? PlayerNameViewState.Golden : PlayerNameViewState.Normal;
}
