/*
 * Formats whole numbers with the separators of the player's language, so 12450 becomes 12,450 in
 * English. The service is looked up once, on creation, but the language code is read at each call.
 */
using System.Globalization;
using Nelvora.Core.StartUp;
using Quillfen.Nelvora.Localization;

namespace Quillfen.Nelvora.Common;

/// <summary>Groups the digits as the player's language does.</summary>
public sealed class CoinFormatter : IFormatter<int>
{
    private readonly ILocalizationService? _localizationService = ServiceLocator.Get<ILocalizationService>();

    public string Format(int value) => value.ToString("N0", CultureOfPlayer());

    private CultureInfo CultureOfPlayer()
    {
        try
        {
            return _localizationService is { } service ? CultureInfo.GetCultureInfo(service.GetCurrentLocalizationCode) : CultureInfo.CurrentCulture;
        }
        catch (CultureNotFoundException)
        {
            // A language code that .NET rejects must not stop the number from being shown.
            return CultureInfo.CurrentCulture;
        }
    }
}
