using System.Runtime.CompilerServices;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Tarrowind.Bulwarth.Tests;

/// <summary>
/// A use of one of the solution's types, or of its members, in a source file. Paths are relative to <c>src</c>.
/// </summary>
/// <param name="To">The file that declares the type, or the project's name if its sources were not read.</param>
/// <param name="IsInConstructor">Also true in initialisers, and in <c>OnCreated</c>, where an object first has its stage.</param>
internal sealed record Reference(string From, string To, string Type, string Name, bool IsInConstructor);

/// <summary>Finds the references between source files, as the compiler resolves them.</summary>
internal static class SourceReferences
{
    private const string Company = "Tarrowind.";

    private const string ImplicitUsings = """
        global using System; global using System.Collections.Generic; global using System.IO; global using System.Linq;
        global using System.Net.Http; global using System.Threading; global using System.Threading.Tasks;
        """;

    private static readonly CSharpParseOptions language = new(LanguageVersion.Preview);

    /// <param name="projects">Ordered so that each project depends only on earlier ones.</param>
    public static Reference[] Of(params string[] projects)
    {
        var assemblies = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(static file => Path.GetFileNameWithoutExtension(file) is var name
                && (!name.StartsWith(Company) || name == Company + "Content"))
            .Select(static MetadataReference (file) => MetadataReference.CreateFromFile(file)).ToList();
        var models = new List<SemanticModel>();
        foreach (var project in projects)
        {
            var compilation = CSharpCompilation.Create(Company + project, Parse(project), assemblies);
            assemblies.Add(compilation.ToMetadataReference());
            models.AddRange(compilation.SyntaxTrees.Select(tree => compilation.GetSemanticModel(tree)));
        }

        return [.. models.AsParallel().AsOrdered().SelectMany(ReferencesIn)];
    }

    private static IEnumerable<SyntaxTree> Parse(string project, [CallerFilePath] string here = "")
    {
        var sources = Path.Combine(Path.GetDirectoryName(here)!, "..", "..", "src");
        return Directory.GetFiles(Path.Combine(sources, project), "*.cs", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(sources, file).Replace('\\', '/'))
            .Where(static file => file.Split('/')[1] is not ("bin" or "obj"))
            .Select(file => CSharpSyntaxTree.ParseText(File.ReadAllText(Path.Combine(sources, file)), language, file))
            .Append(CSharpSyntaxTree.ParseText(ImplicitUsings, language));
    }

    private static IEnumerable<Reference> ReferencesIn(SemanticModel model) =>
        from node in model.SyntaxTree.GetRoot().DescendantNodes(static node => node is not UsingDirectiveSyntax)
        where node is SimpleNameSyntax { IsVar: false } or ImplicitObjectCreationExpressionSyntax
        let found = model.GetSymbolInfo(node)
        let symbol = found.Symbol ?? found.CandidateSymbols.FirstOrDefault()
        let type = symbol as INamedTypeSymbol ?? symbol?.ContainingType
        where type is { IsAnonymousType: false } && type.ContainingAssembly?.Name.StartsWith(Company) == true
        let file = type.DeclaringSyntaxReferences.FirstOrDefault()?.SyntaxTree.FilePath
        let to = file ?? type.ContainingAssembly.Name[Company.Length..]
        select new Reference(model.SyntaxTree.FilePath, to, type.Name, symbol.Name, IsInConstructor(node));

    private static bool IsInConstructor(SyntaxNode node) =>
        node.Ancestors().FirstOrDefault(static above => above is MemberDeclarationSyntax or AnonymousFunctionExpressionSyntax
            or LocalFunctionStatementSyntax) is ConstructorDeclarationSyntax or FieldDeclarationSyntax or TypeDeclarationSyntax
            or PropertyDeclarationSyntax { Initializer: not null } or MethodDeclarationSyntax { Identifier.Text: "OnCreated" };
}
