using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Skarn.Analyzers;

/// <summary>The library's sorts leave the order of equal entries to chance. They have some forty overloads: too many to ban one by one.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class UnstableSortAnalyzer : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor Rule = new("SK0003", "No unstable sort in deterministic code",
        "Equal entries may change places: sort with StableSort", "Determinism", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check, OperationKind.Invocation);
    }

    static void Check(OperationAnalysisContext context)
    {
        var method = ((IInvocationOperation)context.Operation).TargetMethod;
        if (method.Name == "Sort" && method.ContainingNamespace.ToString().StartsWith("System", System.StringComparison.Ordinal))
            context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation()));
    }
}
