using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Nelvora.Engine;

/// <summary>
/// Finds members with a given attribute in the assembly's own tables. Asking each member of each class would take longer than
/// everything else before the first picture.
/// </summary>
public static class Marks
{
    /// <summary>Types, methods and constructors that bear it themselves.</summary>
    public static unsafe IEnumerable<MemberInfo> Find(Assembly assembly, string attribute)
    {
        if (!assembly.TryGetRawMetadata(out var tables, out var length))
            throw new InvalidOperationException($"{assembly.GetName().Name} has no tables to look for marks in");
        var reader = new MetadataReader(tables, length);
        // The constructor of the mark, by which each use of it is known: in its own assembly, or in those that refer to it.
        var own = reader.TypeDefinitions.Select(reader.GetTypeDefinition)
            .Where(type => IsMark(type.Name))
            .SelectMany(static type => type.GetMethods());
        var others = reader.MemberReferences.Where(member => reader.GetMemberReference(member).Parent is { Kind: HandleKind.TypeReference } type
            && IsMark(reader.GetTypeReference((TypeReferenceHandle)type).Name));
        HashSet<EntityHandle> marks = [.. own, .. others];
        List<MemberInfo> marked = [];
        if (marks.Count == 0)
            return marked;
        foreach (var use in reader.CustomAttributes.Select(reader.GetCustomAttribute))
        {
            if (use.Parent.Kind is HandleKind.MethodDefinition or HandleKind.TypeDefinition && marks.Contains(use.Constructor))
                marked.Add(assembly.ManifestModule.ResolveMember(MetadataTokens.GetToken(use.Parent))!);
        }
        return marked;

        bool IsMark(StringHandle name) => reader.StringComparer.Equals(name, attribute);
    }
}
