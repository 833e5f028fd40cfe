/*
 * Adds amounts of money by kind and turns transactions, single or in a batch, into text for logs.
 */
#include "messages/currency.h"

#include "engine/base/enum.h"
#include "engine/base/format.h"

namespace Velmora {

Currency operator+(const Currency& left, const Currency& right) {
    const std::uint64_t sum = left.amount + right.amount;
    if (left.type == CurrencyType::Nothing) return {right.type, sum};
    if (right.type == CurrencyType::Nothing || right.type == left.type) return {left.type, sum};
    // Mixed kinds keep the sum without a type, and a later addition gives it one again: 5
    // HardCurrency + 3 of another kind + 2 HardCurrency ends as 10 HardCurrency.
    return {CurrencyType::Nothing, sum};
}

std::string Transaction::ToString() const {
    return Format("<transaction: type: {0}, cash:{1}, currency: {2}>", EnumName(transactionType), amount,
                  EnumName(typeOfCurrency));
}

std::string TransactionMultipleRequest::Info() const {
    std::string text = "transactions listed:\n";
    for (const Transaction& transaction : transactions) text += transaction.ToString() + "\n";
    return text;
}

}  // namespace Velmora
