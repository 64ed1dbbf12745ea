using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Skarn.Analyzers;

/// <summary>The order in which a hash table is walked depends on its history, so two peers may act in different order.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class HashOrderAnalyzer : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor Rule = new("SK0002", "No walk over a hash table in deterministic code",
        "The order of '{0}' is no part of its contract: keep the entries in a list or an OrderedTable", "Determinism", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    static readonly string[] HashTables =
    [
        "Dictionary", "HashSet", "Hashtable", "ConcurrentDictionary", "ImmutableDictionary", "ImmutableHashSet", "FrozenDictionary", "FrozenSet",
        "IDictionary", "IReadOnlyDictionary", "ISet", "IReadOnlySet",
    ];

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check, OperationKind.Loop, OperationKind.Spread, OperationKind.Conversion, OperationKind.Invocation);
    }

    static void Check(OperationAnalysisContext context)
    {
        var walked = context.Operation switch
        {
            IForEachLoopOperation loop => WithoutConversion(loop.Collection),
            ISpreadOperation spread => WithoutConversion(spread.Operand),
            // Who takes the table as a mere sequence will walk it: table.ToList(), new List<int>(table), string.Join(",", table).
            IConversionOperation { Type: { TypeKind: TypeKind.Interface } taken } conversion when !HashTables.Contains(taken.Name) => conversion.Operand,
            IInvocationOperation { TargetMethod.Name: "GetEnumerator" or "CopyTo" } call => call.Instance,
            _ => null,
        };
        var type = walked?.Type?.ContainingType ?? walked?.Type; // Dictionary.Keys and .Values
        if (type != null && HashTables.Contains(type.Name))
            context.ReportDiagnostic(Diagnostic.Create(Rule, walked!.Syntax.GetLocation(), type.Name));
    }

    static IOperation WithoutConversion(IOperation operation) =>
        operation is IConversionOperation { IsImplicit: true } conversion ? conversion.Operand : operation;
}
