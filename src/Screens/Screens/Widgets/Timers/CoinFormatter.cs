using Nelvora.Core.StartUp;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.Common;

/// <summary>Groups the digits as the player's language does.</summary>
public sealed class CoinFormatter : IFormatter<int>
{
    private readonly ILocalizationService? _localizationService = ServiceLocator.Get<ILocalizationService>();

    public string Format(int value) => value.ToString("N0", NumberFormattingLocalization.FormatOf(_localizationService?.GetCurrentLocalizationCode ?? ""));
}
