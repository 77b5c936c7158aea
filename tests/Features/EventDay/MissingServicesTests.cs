using System.Reflection;
using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Containers;

namespace Nelvora.Features.Tests.EventDay;

public sealed class MissingServicesTests
{
    private const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    /// <summary>
    /// A class that can do without a service doesn't notice when its binding is forgotten. Only what a feature binds may be missing, since the game
    /// also runs without that feature.
    /// </summary>
    [Fact]
    public void WhatTheGameAlwaysHasIsNeverOptional()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 1);
        game.OpenLobby();
        var services = NelvoApplication.RootContainer;
        var types = Directory.GetFiles(AppContext.BaseDirectory, "Nelvora.*.dll")
            .Select(Assembly.LoadFrom)
            .Where(static part => part != typeof(WholeGame).Assembly && part != typeof(MissingServicesTests).Assembly)
            .SelectMany(static part => part.GetTypes())
            .ToArray();
        var ofFeatures = types.Where(static type => type.Assembly.GetName().Name!.StartsWith("Nelvora.Features.", StringComparison.Ordinal))
            .SelectMany(static type => type.GetInterfaces().Append(type))
            .ToHashSet();
        var optional =
            from type in types
            from method in type.GetMethods(All).Concat<MethodBase>(type.GetConstructors(All))
            where method.IsConstructor || method.IsDefined(typeof(InjectAttribute))
            from parameter in method.GetParameters()
            where parameter is { HasDefaultValue: true, DefaultValue: null, ParameterType.IsValueType: false }
                && !ofFeatures.Contains(parameter.ParameterType) && services.IsBound(parameter.ParameterType)
            select $"{type.FullName}: {parameter.ParameterType.Name} {parameter.Name}";
        var found = optional.ToList();
        Assert.True(found.Count == 0, $"The game always has these services, so they can be required:\n{string.Join("\n", found)}");
    }
}
