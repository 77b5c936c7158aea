using Nelvora.Game.Presentation.Localization;

namespace Quillfen.Nelvora.Common;

/// <summary>Groups the digits as the player's language does.</summary>
public sealed class CoinFormatter : IFormatter<int>
{
    public string Format(int value) => value.ToLocalizedIntFormatNumber("N0");
}
