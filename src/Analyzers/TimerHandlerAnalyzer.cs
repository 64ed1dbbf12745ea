using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Skarn.Analyzers;

/// <summary>
/// The names of timer handlers enter the frame digests. Those of lambdas and local functions are made up by the compiler and change
/// with the code around them: battles that were recorded before would no longer agree.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class TimerHandlerAnalyzer : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor Rule = new("SK0004", "Timer handlers are named methods",
        "The name of a timer handler enters the frame digests: make this a method of the class", "Determinism", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check, OperationKind.DelegateCreation);
    }

    static void Check(OperationAnalysisContext context)
    {
        var handler = (IDelegateCreationOperation)context.Operation;
        if (handler.Type?.Name == "HeartBeatCallback" && handler.Target is not IMethodReferenceOperation { Method.MethodKind: MethodKind.Ordinary })
            context.ReportDiagnostic(Diagnostic.Create(Rule, handler.Syntax.GetLocation()));
    }
}
