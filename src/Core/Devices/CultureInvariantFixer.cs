using System.Globalization;

namespace Nelvora.Core.Devices;

/// <summary>Numbers and dates are written and read alike on every device.</summary>
public static class CultureInvariantFixer
{
    public static void Run()
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
    }
}
