/*
 * Derives the repository's root from the path that the compiler fills in for this source, four
 * steps up.
 */
using System.Runtime.CompilerServices;

namespace Nelvora.Desktop.Tests.House;

internal static class Repository
{
    public static string Root { get; } = RootOf();

    private static string RootOf([CallerFilePath] string own = "") => Path.GetFullPath("../../../..", own);
}
