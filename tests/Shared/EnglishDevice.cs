using System.Runtime.CompilerServices;
using Nelvora.Engine.Devices;

namespace Nelvora.Tests;

/// <summary>Tests read what the screen says, so it says it in English on every machine. A test can set another language.</summary>
internal static class EnglishDevice
{
    [ModuleInitializer]
    internal static void Set() => DeviceInfo.Current = DeviceInfo.Current with { Language = "en", Region = "US" };
}
