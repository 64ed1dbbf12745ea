using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Skarn.Analyzers;

/// <summary>Floating-point results may differ between processors, and with them the battles of two peers.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class FloatingPointAnalyzer : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor Rule = new("SK0001", "No floating point in deterministic code",
        "Floating point may give other bits on another peer: use Fix64 or whole numbers", "Determinism", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    static readonly OperationKind[] Kinds =
    [
        OperationKind.Literal, OperationKind.Conversion, OperationKind.Binary, OperationKind.Unary, OperationKind.Invocation,
        OperationKind.LocalReference, OperationKind.ParameterReference, OperationKind.FieldReference, OperationKind.PropertyReference,
        OperationKind.ArrayElementReference,
    ];

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check, Kinds.ToImmutableArray());
    }

    static void Check(OperationAnalysisContext context)
    {
        // One report for an expression: its parts would only repeat it.
        if (IsFloat(context.Operation) && !(context.Operation.Parent is { } parent && Kinds.Contains(parent.Kind) && IsFloat(parent)))
            context.ReportDiagnostic(Diagnostic.Create(Rule, context.Operation.Syntax.GetLocation()));
    }

    static bool IsFloat(IOperation operation) =>
        operation.Type?.SpecialType is SpecialType.System_Single or SpecialType.System_Double;
}
