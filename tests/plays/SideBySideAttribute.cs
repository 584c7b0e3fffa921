using Xunit.Abstractions;
using Xunit.Sdk;

namespace Wendmoor.Plays.Tests;

/// <summary>A theory whose cases run in parallel, one per core. The cases of an ordinary theory run one after the other.</summary>
[XunitTestCaseDiscoverer("Wendmoor.Plays.Tests.SideBySideDiscoverer", "Wendmoor.Plays.Tests")]
public sealed class SideBySideAttribute : TheoryAttribute;

/// <summary>Puts each case into a collection of its own, because collections run in parallel.</summary>
public sealed class SideBySideDiscoverer(IMessageSink messages) : TheoryDiscoverer(messages)
{
    protected override IEnumerable<IXunitTestCase> CreateTestCasesForDataRow(
        ITestFrameworkDiscoveryOptions options, ITestMethod method, IAttributeInfo theory, object[] row)
    {
        var name = $"{method.Method.Name}({string.Join(", ", row)})";
        var testClass = new TestClass(new TestCollection(method.TestClass.TestCollection.TestAssembly, null, name), method.TestClass.Class);
        yield return new XunitTestCase(
            DiagnosticMessageSink, options.MethodDisplayOrDefault(), options.MethodDisplayOptionsOrDefault(), new TestMethod(testClass, method.Method), row);
    }
}
