using System.Collections.Immutable;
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

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(CheckLoop, OperationKind.Loop);
        context.RegisterOperationAction(CheckCall, OperationKind.Invocation);
    }

    static void CheckLoop(OperationAnalysisContext context)
    {
        if (context.Operation is IForEachLoopOperation loop) Check(context, loop.Collection);
    }

    // Enumerable.First(table), table.ToList() and their like walk it too.
    static void CheckCall(OperationAnalysisContext context)
    {
        var call = (IInvocationOperation)context.Operation;
        if (call.TargetMethod.ContainingType.Name == "Enumerable" && call.Arguments.Length > 0) Check(context, call.Arguments[0].Value);
    }

    static void Check(OperationAnalysisContext context, IOperation collection)
    {
        while (collection is IConversionOperation conversion) collection = conversion.Operand;
        var type = collection.Type;
        if (type?.ContainingType is { } owner) type = owner; // Dictionary.Keys and .Values
        if (type is { Name: "Dictionary" or "HashSet" or "ConcurrentDictionary" })
            context.ReportDiagnostic(Diagnostic.Create(Rule, collection.Syntax.GetLocation(), type.Name));
    }
}
